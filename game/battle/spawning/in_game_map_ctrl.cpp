/*
 * Describes the ground around the player: where one can walk, and which obstacles stand there.
 * UpdateBlockPos lays out copies of the mission's obstacles for a grid cell, cleared rings take
 * some away, and OnLateUpdate passes those near the player to ground, which the position checks
 * use. On an open side the ground moves with the player; a closed side stays put and has walls.
 */
#include "game/battle/spawning/in_game_map_ctrl.h"

#include "game/battle/util/nav_mesh_areas.h"
#include "game/tables/mission.h"

namespace game {

static float sizeOf(const MissionRow& mission, size_t side) {  // one number makes a square, two are width and height
  const std::vector<float>& size = mission.MapSize;
  return size.size() == 1 ? size[0] : size.size() == 2 ? size[side] : 0;
}

InGameMapCtrl::InGameMapCtrl(const MissionRow& mission)
    : WalkableWidth(sizeOf(mission, 0)),
      WalkableHeight(sizeOf(mission, 1)),
      EdgeWidth(mission.LREdgeSize),
      EdgeHeight(mission.UDEdgeSize),
      LockLR(mission.LREdgeSize > 0),
      LockUD(mission.UDEdgeSize > 0),
      mission_(mission) {
  constexpr float endless = 9;  // times the tile
  const vec2 half = vec2(WalkableWidth, WalkableHeight) / 2.f;
  const vec2 open(LockLR ? 1 : endless, LockUD ? 1 : endless);
  ground.walkable = half * open;
  ground.withWalls = ground.walkable + vec2(LockLR ? EdgeWidth : 0, LockUD ? EdgeHeight : 0);
  // Needed once here, because OnLateUpdate refills the blocks only when the grid cell changes.
  UpdateBlockPos(vec2(0));
  OnLateUpdate(vec2(0));
}

// Rounds to the nearest tile, where tile 0 is centred on 0: with tiles of 40, 19 gives 0, 25 and
// 59 give 1, and -25 gives -1. A closed side gives 0.
vec2 InGameMapCtrl::GetGrid(vec2 pos) const {
  const vec2 halves = glm::trunc(pos / vec2(WalkableWidth, WalkableHeight) * 2.f), open(!LockLR, !LockUD);
  return open * glm::sign(halves) * glm::floor((glm::abs(halves) + 1.f) / 2.f);
}

// The mission's obstacles fill an area of a few tiles. Five such areas lie side by side, and five behind each other,
// unless the arena is closed there.
void InGameMapCtrl::UpdateBlockPos(vec2 grid) {
  currentGrid_ = grid;
  blocks.clear();
  if (mission_.BlockArea.size() != 2) return;
  const vec2 tile(WalkableWidth, WalkableHeight), open(!LockLR, !LockUD);
  const vec2 area(mission_.BlockArea[0], mission_.BlockArea[1]);
  // With tiles of 40 and areas of 2 tiles, grid cell 3 lies in area 1, so the middle is 80 + 20 =
  // 100.
  const vec2 middle = open * tile * area * glm::trunc(grid / area) + tile / 2.f;
  for (const std::vector<float>& place : mission_.BlockPosition) {
    const BlockRow* row = CsvAssistant::GetBlockCsv().GetRowByKey(int(place[2] + 0.1f));
    // On a closed side both limits are 0, so there is one round. An obstacle without a row gets
    // none.
    for (float x = -2 * open.x; row && x <= 2 * open.x; ++x) {
      for (float z = -2 * open.y; z <= 2 * open.y; ++z) {
        blocks.push_back({row, middle + tile * area * vec2(x, z) + vec2(place[0], place[1])});
      }
    }
  }
  // The refill has brought back what the rings had removed.
  for (const Ring& ring : rings_) clear(ring);
}

void InGameMapCtrl::clear(const Ring& ring) {
  std::erase_if(blocks, [&ring](const Block& block) {
    // Whatever overlaps the band goes: for a ring from 10 to 12, an obstacle of size 1 at a
    // distance between 9 and 13.
    const float away = glm::distance(block.at, ring.centre), size = block.row->Scale * block.row->Size[0];
    return away + size > ring.from && away - size < ring.to;
  });
}

void InGameMapCtrl::ClearRing(vec2 centre, float from, float to) { clear(rings_.emplace_back(Ring{centre, from, to})); }

void InGameMapCtrl::OnLateUpdate(vec2 playerPos) {
  constexpr float far = 10;
  const vec2 away = glm::abs(playerPos - ground.centre);
  if (away.x > far && !LockLR) ground.centre.x = playerPos.x;
  if (away.y > far && !LockUD) ground.centre.y = playerPos.y;

  if (const vec2 grid = GetGrid(playerPos); grid != currentGrid_) UpdateBlockPos(grid);
  constexpr float reach = 40;  // monsters may walk through obstacles well out of view
  ground.blocks.clear();
  for (const auto& [row, at] : blocks) {
    const vec2 place = at + row->Scale * vec2(row->Position[0], row->Position[1]), from = glm::abs(place - playerPos);
    if (from.x > reach || from.y > reach) continue;
    const bool round = row->Type == 0;
    // A round obstacle has a radius and no half size, the others the reverse: Size {4, 2} with
    // Scale 1.5 gives (3, 1.5).
    const vec2 half = round ? vec2(0) : vec2(row->Size[0], row->Size[1]) * (row->Scale / 2);
    ground.blocks.push_back({place, half, round ? row->Size[0] * row->Scale : 0});
  }
}

vec2 InGameMapCtrl::ClampToNavBounds(vec2 position, int navArea) const {
  constexpr float margin = 1;
  // Both limits shrink by the margin, and the empty list leaves obstacles out, unlike in
  // CorrectValuablePosInMap.
  nav::Ground inner{ground.centre, ground.walkable - margin, ground.withWalls - margin, {}};
  return nav::clamp(inner, position, navArea);
}

vec2 InGameMapCtrl::CorrectValuablePosInMap(vec2 pos, bool wallArea) const {
  return nav::clamp(ground, pos, NavMeshAreas::GetArea(wallArea));
}

bool InGameMapCtrl::ContainValuablePosInMap(vec2 pos, bool wallArea) const {
  return nav::onGround(ground, pos, NavMeshAreas::GetArea(wallArea));
}

}  // namespace game
