// How characters end.
//
// Mark a character to end it. SDestroyEntity handles the consequences, once. SDestroyDelay removes the entity a second
// later, since others may still refer to it. What the battle itself removes leaves nothing behind.
#include <algorithm>

#include "game/battle/core/battle.h"
#include "game/battle/core/drops.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/flush_pos.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/systems/systems.h"
#include "game/framework/glog.h"
#include "game/tables/weapon.h"

namespace game {

// The limits are measured from the hero, not from the edge of the view, and grow with the camera:
// at an orthographic size of 30 the scale is 1.5, so a HorOverflow of 12 lets the character get 18
// away sideways.
void SEntityOutScreenDestroy(ecs::World& world, float) {
  const Battle& battle = battleOf(world);
  const vec2 hero = battle.player->Position;
  const float scale = battle.camera->OrthographicSize() / 20;
  world.each<CEnemyOutScreenDestroy, Translation, CDestroy, CId>(
      [=](CEnemyOutScreenDestroy& far, Translation& place, CDestroy& mark, CId& id) {
        const vec2 from = glm::abs(place.Value - hero);
        if (from.x <= scale * far.HorOverflow && from.y <= scale * far.VerOverflow) return;
        mark.Destroy = true;
        // SDestroyEntity reads this flag to skip drops, death creators and last shots. With the
        // mark alone, leaving the area would be handled like a kill.
        id.ComponentFlags |= ComponentFlags::CSystemKill;
      });
}

// Ends entities that are bound to a character, once that character's slot has been released.
void SDestroyWithEntity(ecs::World& world, float) {
  // Takes the whole queue and leaves it empty, so a released slot counts in one run only. If it
  // stayed, everything bound to that number later would be ended too.
  const std::vector<int> gone = std::exchange(battleOf(world).go->DestroyQueue, {});
  if (gone.empty()) return;
  world.each<CDestroyWithEntity, CDestroy>([&](CDestroyWithEntity& parent, CDestroy& mark) {
    // Or-ing keeps a mark that another system has set; a plain assignment would clear it wherever
    // the parent is still there.
    mark.Destroy |= std::find(gone.begin(), gone.end(), parent.EntityIndex) != gone.end();
  });
}

// CEntityProperty in the query restricts this to characters, since timed bullets carry a CInterval
// as well. The clock is only read here, not advanced.
void SDestroyInterval(ecs::World& world, float) {
  world.each<CEntityProperty, CInterval, CDestroy, CId>(
      [](CEntityProperty&, CInterval& clock, CDestroy& mark, CId& id) {
        if (!clock.Ok()) return;
        mark.Destroy = true;
        id.ComponentFlags |= ComponentFlags::CSystemKill;
      });
}

namespace {

// Holds copies, so SDestroyEntity can add components and spawn entities after its walk without
// relying on references into the tables.
struct Dead {
  ecs::Entity entity;
  CId id;
  CEntityProperty property;
  vec2 at;
  // True if at least one bit of flag is set, so a combined mask asks for "either of these".
  bool has(int64_t flag) const { return ComponentFlags::ContainFlags(id.ComponentFlags, flag); }
};

void leaveOthers(Battle& battle, const Dead& dead) {
  const auto creator = battle.factory->TryGetDeathCreator(dead.id.EntityId);
  if (!creator) return;
  if (creator->Count < 1) {
    GLog::LogError("Death creator component param error, create count is zero, entity id : {0}.", dead.id.EntityId);
    return;
  }
  const std::vector<vec2> positions = GetPositionRings(dead.at, creator->Count, 6);
  battle.factory->SpawnEnemies(creator->EntityId, positions, EntityBehaviourType::EnemyFollow, 1);
}

// The shot is as strong as the monster's row makes it, whatever its wave adds to the living.
void fireWhereItFell(Battle& battle, const Dead& dead) {
  const int id = dead.property.DestroyCreateBulletWeaponId;
  const LauncherCreator& launcher = battle.factory->GetWeaponLauncher(id);
  if (const WeaponRow* weapon = CsvAssistant::GetWeaponCsv().GetRowByKey(id)) {
    const StatsGroup group = battle.stats->CreateForEnemy(dead.id.EntityId).MergeWeapon(id);
    launcher.FireBullet(battle, weapon->Trajectory, weapon->BulletID, group, dead.at, false);
  }
}

}  // namespace

// Works in two passes: it first collects the marked, then acts on them, because the consequences
// change the world that the first pass walks. Adding CDestroyDelay is what makes this happen once:
// the query excludes entities that have it, though their mark stays set.
void SDestroyEntity(ecs::World& world, float) {
  static std::vector<Dead> fallen;
  fallen.clear();
  world.eachTable<CEntityProperty, CDestroy, CId, Translation>(
      ecs::None<CDestroyDelay>{}, [](auto entities, auto properties, auto marks, auto ids, auto places) {
        for (size_t i = 0; i < marks.size(); ++i) {
          if (marks[i].Destroy) fallen.push_back({entities[i], ids[i], properties[i], places[i].Value});
        }
      });
  Battle& battle = battleOf(world);
  // Caps the last shots of one run. If 14 marked monsters carry such a weapon, the first ten fire
  // and the other four still drop their things. Monsters without a weapon don't use up the count.
  int shotsLeft = 10;
  for (const Dead& dead : fallen) {
    world.add<CDestroyDelay>(dead.entity);
    const bool isSentAway = dead.has(ComponentFlags::CSystemKill);
    const bool isOther = dead.has(ComponentFlags::CCrushed | ComponentFlags::Things);
    // OnDeath gets true only for an ordinary kill. Crushed monsters, walls and roadblocks pass
    // false but go on to the drops below, while those sent away stop after this call.
    battle.go->GetData(dead.id.Index)->OnDeath(!isSentAway && !isOther);
    if (isSentAway) continue;
    DropOnEnemyDeath(battle, dead.id.EntityId, dead.at, dead.has(ComponentFlags::CBoss));
    if (dead.has(ComponentFlags::CDeathCreator)) leaveOthers(battle, dead);
    if (dead.property.DestroyCreateBulletWeaponId != 0 && shotsLeft-- > 0) fireWhereItFell(battle, dead);
  }
}

// Gathers first and destroys afterwards, so that no entity vanishes from under the walk. The delay
// must exceed the second, not just reach it: with frames of 0.25 the entity goes in the fifth.
void SDestroyDelay(ecs::World& world, float dt) {
  constexpr float seconds = 1;
  static std::vector<ecs::Entity> gone;
  gone.clear();
  world.each<CDestroyDelay>([dt](ecs::Entity entity, CDestroyDelay& delay) {
    if ((delay.During += dt) > seconds) gone.push_back(entity);
  });
  for (const ecs::Entity entity : gone) world.destroy(entity);
}

}  // namespace game
