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
      LockUD(mission.UDEdgeSize > 0) {
  constexpr float endless = 9;  // times the tile
  const vec2 half = vec2(WalkableWidth, WalkableHeight) / 2.f;
  const vec2 open(LockLR ? 1 : endless, LockUD ? 1 : endless);
  ground.walkable = half * open;
  ground.withWalls = ground.walkable + vec2(LockLR ? EdgeWidth : 0, LockUD ? EdgeHeight : 0);
}

void InGameMapCtrl::OnLateUpdate(vec2 playerPos) {
  constexpr float far = 10;
  const vec2 away = glm::abs(playerPos - ground.centre);
  if (away.x > far && !LockLR) ground.centre.x = playerPos.x;
  if (away.y > far && !LockUD) ground.centre.y = playerPos.y;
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
