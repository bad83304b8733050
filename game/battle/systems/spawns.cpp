// Monsters that appear after a delay, and monsters that summon others.
#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/systems/systems.h"
#include "game/battle/util/math_vek.h"

namespace game {

void SDelayCallEntity(ecs::World& world, float dt) {
  constexpr size_t mostAFrame = 20;  // the rest follow in the next frame
  static std::vector<std::pair<ecs::Entity, CDelayCallEntity>> due;
  due.clear();
  world.each<CDelayCallEntity>([dt](ecs::Entity entity, CDelayCallEntity& call) {
    call.Counter -= dt;
    if (call.Counter <= 0 && due.size() < mostAFrame) due.push_back({entity, call});
  });
  for (const auto& [entity, call] : due) {
    world.destroy(entity);
    battleOf(world).factory->CreateCharacterEntity(call.EntityId, call.Pos, call.Type);
  }
}

// The summoner stands still for a second while the others appear around it.
void SSummon(ecs::World& world, float dt) {
  constexpr float callSeconds = 1;
  struct Call {
    int entityId;
    vec2 at;
  };
  static std::vector<Call> calls;
  calls.clear();
  uint32_t chance = 2138217212;  // the same in every frame, so a lone summoner always gets the same starting angle
  world.each<CSummon, Translation, CEntityMoveData>([&](CSummon& summon, Translation& place, CEntityMoveData& move) {
    if (summon.CallTimes < 1) return;
    summon.Counter += dt;
    if (summon.Calling) {
      move.NextPos = place.Value;
      if (summon.Counter >= callSeconds) summon.Counter = 0, summon.Calling = false;
    } else if (summon.Counter >= summon.Cd) {
      summon.Counter = 0, summon.Calling = true;
      --summon.CallTimes;
      const float start = 360 * float(chance >> 9) / (1 << 23);
      chance ^= chance << 13, chance ^= chance >> 17, chance ^= chance << 5;
      for (int i = 0; i < summon.Count; ++i) {
        const vec2 way = MathVek::GetDirection(start + 360 / float(summon.Count) * float(i));
        calls.push_back({summon.EntityId, place.Value + way * summon.Radius});
      }
    }
  });
  for (const Call& call : calls) {
    battleOf(world).factory->SpawnEnemies(call.entityId, {&call.at, 1}, EntityBehaviourType::EnemyFollow, 1);
  }
}

}  // namespace game
