// Monsters that come later.
#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/systems/systems.h"

namespace game {

void SDelayCallEntity(ecs::World& world, float dt) {
  constexpr size_t mostAFrame = 20;  // the others come with the next one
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

}  // namespace game
