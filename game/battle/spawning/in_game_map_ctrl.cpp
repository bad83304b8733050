#include "game/battle/spawning/in_game_map_ctrl.h"

#include "game/battle/util/nav_mesh_areas.h"
#include "game/tables/mission.h"

namespace game {

InGameMapCtrl::InGameMapCtrl(const MissionRow& mission)
    : WalkableWidth(mission.MapSize.empty() ? 0 : mission.MapSize.front()),
      WalkableHeight(mission.MapSize.empty() ? 0 : mission.MapSize.back()),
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
  UpdateBlockPos({0, 0});
}

void InGameMapCtrl::OnLateUpdate(vec2 playerPos) {
  constexpr float far = 10;
  const vec2 away = glm::abs(playerPos - ground.centre);
  if (away.x > far && !LockLR) ground.centre.x = playerPos.x;
  if (away.y > far && !LockUD) ground.centre.y = playerPos.y;
  constexpr float aWhile = 5;
  if (glm::distance(playerPos, blocksAround_) > aWhile) UpdateBlockPos(playerPos);
}

// A layout covers some tiles and repeats every so many; on an open side it begins in the middle of one.
void InGameMapCtrl::UpdateBlockPos(vec2 playerPos) {
  blocksAround_ = playerPos;
  blocks.clear();
  ground.blocks.clear();
  if (mission_.BlockArea.size() != 2) return;
  const vec2 near(30, 40);  // he sees, and whoever follows him meets, nothing beyond that
  const vec2 open(!LockLR, !LockUD), tile(WalkableWidth, WalkableHeight);
  const vec2 layout = tile * vec2(mission_.BlockArea[0], mission_.BlockArea[1]);
  for (const std::vector<float>& entry : mission_.BlockPosition) {
    const BlockRow* row = entry.size() == 3 ? CsvAssistant::GetBlockCsv().GetRowByKey(int(entry[2] + 0.1f)) : nullptr;
    if (!row) continue;
    const vec2 first = vec2(entry[0], entry[1]) + open * tile / 2.f;
    const vec2 from = glm::ceil((playerPos - near - first) / layout) * open;
    const vec2 to = glm::floor((playerPos + near - first) / layout) * open;
    for (float x = from.x; x <= to.x; ++x) {
      for (float z = from.y; z <= to.y; ++z) {
        const vec2 at = first + layout * vec2(x, z);
        const vec2 beside = row->Position.size() == 2 ? vec2(row->Position[0], row->Position[1]) : vec2(0);
        const vec2 size(row->Size.empty() ? 0 : row->Size.front(), row->Size.empty() ? 0 : row->Size.back());
        const bool round = row->Type == 0;
        blocks.push_back({row, at});
        ground.blocks.push_back(
            {at + beside * row->Scale, round ? vec2(0) : size * (row->Scale / 2), round ? size.x * row->Scale : 0});
      }
    }
  }
}

vec2 InGameMapCtrl::ClampToNavBounds(vec2 position, int navArea) const {
  constexpr float margin = 1;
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
