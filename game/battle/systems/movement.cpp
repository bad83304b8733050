// The paths of bullets. Each proposes where its bullets go next; SBulletMoveAction takes them there in the frame after,
// when that place has been tested for hits.
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/ecs_math.h"
#include "game/battle/systems/systems.h"

namespace game {

void SBulletMoveCalculateStraight(ecs::World& world, float dt) {
  world.eachTable<CBulletMoveStraight, CBulletTransformData, CBulletMoveData>(
      [dt](auto, auto paths, auto places, auto moves) {
        for (size_t i = 0; i < paths.size(); ++i) {
          moves[i].NextPos = places[i].Position + paths[i].Direction * (paths[i].Speed * dt);
        }
      });
}

void SBulletMoveAction(ecs::World& world, float) {
  world.eachTable<CBulletPropertyData, CBulletMoveData, CBulletTransformData>([](auto, auto, auto moves, auto places) {
    for (size_t i = 0; i < moves.size(); ++i) {
      const vec2 next = moves[i].GetPos();
      vec2& place = places[i].Position;
      if (EcsMath::IsNaN(next)) {
        if (EcsMath::IsNaN(place)) place = vec2(0);
      } else {
        place = next;
        moves[i].Correct = false;
      }
    }
  });
}

}  // namespace game
