/*
 * Turns the living monsters and the pickups of a battle into plain data, and creates them again
 * from it. RestoreField reads only the monsters and pickups and measures distances from the hero,
 * so he must already stand in his place when it runs. Monsters are made afresh by the factory and
 * then brought down to their recorded health.
 */
#include "game/battle/spawning/field_record.h"

#include "game/battle/core/battle.h"
#include "game/battle/core/dps_meter.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/systems/item_components.h"
#include "game/battle/util/math_vek.h"
#include "game/tables/entity.h"

namespace game {

// Leaves out fences and parts of bosses: they are created again with their arena and their boss.
BattleResumeField RecordField(Battle& battle) {
  const BattlePlayerState& hero = *battle.player;
  BattleResumeField field{.Hero = hero.Position};
  if (hero.BarrierActive) field.ArenaCenter = hero.BarrierCenter, field.ArenaSize = hero.BarrierSize;
  battle.go->EachAlive([&](const EntityGoData& record) {
    const EntityBehaviourType behaviour = record.BehaviourType;
    if (behaviour == EntityBehaviourType::Player || behaviour == EntityBehaviourType::EnemyMonoControl) return;
    if (record.Config->kind() == EntityKind::Wall || battle.world.find<CDestroyDelay>(record.Entity)) return;
    const CHp* hp = battle.world.find<CHp>(record.Entity);
    if (!hp) return;  // only its picture is left
    field.Monsters.push_back({record.Config->ID, record.CounterType, behaviour, hp->Value, record.Position()});
  });
  // Pickups are grouped by their entity id, with one position for each piece.
  battle.itemWorld.each<CId, CItemMoveData>(
      [&](CId& id, CItemMoveData& place) { field.Pickups[id.EntityId].push_back(place.Position); });
  return field;
}

void RestoreField(Battle& battle, const BattleResumeField& before) {
  constexpr float nearest = 5, safe = 1.5f;  // units, seconds
  BattlePlayerState& hero = *battle.player;
  for (const BattleResumeField::Monster& monster : before.Monsters) {
    vec2 at = monster.At;
    if (glm::distance(at, hero.Position) < nearest) {
      // A monster right on top of the hero has no direction to be pushed in, and normalizing a
      // zero vector would give no usable numbers, so a random direction is taken. Otherwise it
      // keeps its side: one 3 units to the right is moved to 5 units, unless the clamp changes
      // that.
      const vec2 away = at == hero.Position ? MathVek::GetDirection(MathVek::RandomAngle()) : at - hero.Position;
      at = hero.ClampPosition(hero.Position + nearest * glm::normalize(away));
    }
    const EntityGoData* made =
        battle.factory->CreateCharacterEntity(monster.EntityId, at, monster.Behaviour, monster.Group);
    if (!made) continue;
    CHp& hp = *battle.world.find<CHp>(made->Entity);
    // If a monster is made with 1000 health and 400 were recorded, it loses 600, which the meter
    // also gets as damage. If more was recorded than it is made with, nothing is lost and it keeps
    // its new health.
    const int64_t lost = std::max(hp.Value - monster.Hp, int64_t(0));
    hp.Value -= lost;
    battle.meter->AddTargetDamage(made->Index, lost);
  }
  for (const auto& [id, places] : before.Pickups) {
    for (const vec2 at : places) battle.factory->CreateItemEntity(at, id);
  }
  hero.SetInvincible(safe);
}

}  // namespace game
