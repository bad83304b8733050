// Crates: where they may stand, and which places are free.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/framework/glog.h"
#include "game/tables/entity.h"
#include "game/tables/mission.h"

namespace game {

constexpr int Crate = 50001;

// The mission lists places within a tile. Those of all tiles around the hero are used if they are out of view. A closed
// arena has only one tile, whose places are used even in view.
std::vector<vec2> FlushManager::CalculateAllBoxesPoints() const {
  const InGameMapCtrl& map = *battle_.map;
  const vec2 born = battle_.player->BornPosition, tile(map.WalkableWidth, map.WalkableHeight);
  const vec2 here = map.GetGrid(battle_.player->Position);
  std::vector<vec2> centres;
  if (map.LockUD) {
    centres = {born};
  } else if (map.LockLR) {
    for (int z = -4; z <= 4; ++z) centres.push_back(born + tile * (here + vec2(0, z)));
  } else {
    for (int x = -1; x <= 1; ++x) {
      for (int z = -1; z <= 1; ++z) centres.push_back(tile * (here + vec2(x, z)));
    }
  }
  std::vector<vec2> points;
  for (const vec3 place : battle_.mission.ItemPoison) {
    const vec2 offset(place.x, place.z), from = glm::abs(offset);
    if (from.x > tile.x / 2 || from.y > tile.y / 2) {
      GLog::LogWarning("Calculate boxed position error, result point {0} out of map!", place);
      continue;
    }
    for (const vec2 centre : centres) {
      if (map.LockUD || !battle_.camera->ContainInScreen(centre + offset)) points.push_back(centre + offset);
    }
  }
  return points;
}

// When all places are taken, some get a second crate.
void FlushManager::CreateItem(int count) {
  std::vector<vec2> points = CalculateAllBoxesPoints(), taken;
  battle_.go->EachAlive([&](const EntityGoData& record) {
    if (record.Config->ID == Crate) taken.push_back(record.SpawnPosition);
  });
  const auto isTaken = [&](vec2 at) { return std::find(taken.begin(), taken.end(), at) != taken.end(); };
  for (; count > 0 && !points.empty(); --count) {
    vec2 at;
    do {
      const auto drawn = points.begin() + chance().pick(0, int(points.size()));
      at = *drawn;
      points.erase(drawn);
    } while (isTaken(at) && !points.empty());
    if (at != vec2(0)) battle_.factory->CreateCharacterEntity(Crate, at, EntityBehaviourType::EnemyFollow);
  }
}

}  // namespace game
