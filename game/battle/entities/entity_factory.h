// The one place where characters, bullets and pickups are made.
//
// Each entity is created with all its components at once. A row is read when the first of its kind is made; what stays
// the same for all of them is kept as a blueprint.
#pragma once

#include <deque>
#include <span>
#include <unordered_map>

#include "engine/base/delegate.h"
#include "engine/ecs/world.h"
#include "game/battle/systems/components.h"
#include "game/battle/weapons/launcher_creator.h"
#include "game/framework/single_id.h"

namespace game {

class Battle;
class EntityGoData;
struct BattleItemRow;
struct EntityRow;
struct WeaponRow;

// The direction of a character that marches straight on. All others start towards the hero.
vec2 HeadingOf(EntityBehaviourType type, vec2 from, vec2 hero);

class EntityFactory {
 public:
  explicit EntityFactory(Battle& battle) : battle_(battle) {}

  // Characters. Creates none if the row is missing or there aren't enough slots for all.
  EntityGoData* CreateCharacterEntity(int entityId, vec2 position, EntityBehaviourType type);
  void CreateCharacterEntities(int entityId, std::span<const vec2> positions, EntityBehaviourType type,
                               int entityCounter);
  // Creates them after a delay, announced by a sign on the ground. Adds up to a second unless the delay is exact.
  void SpawnEnemies(int entityId, std::span<const vec2> positions, EntityBehaviourType type, float delay,
                    bool exactDelay = false);
  struct DeathCreatorParams {
    int EntityId, Count;
  };
  std::optional<DeathCreatorParams> TryGetDeathCreator(int entityId) const;  // who appears where it dies

  // Bullets. Those with a weapon id end when that weapon is removed.
  ecs::Entity CreateBulletEntity(int bulletId, const StatsGroup& group, vec2 position, bool isHero,
                                 const BulletParam& launch, int withWeaponId = 0);
  ecs::Entity CreateBullet(int bulletId, const WeaponStats& stats, vec2 position, bool isHero,
                           const BulletParam& launch, int withWeaponId = 0);
  Calls<int> BulletEvent;  // EventId of a bullet that has one

  // Pickups.
  void CreateItemEntity(vec2 position, int itemId);
  void CreateItemEntity(vec2 position, const BattleItemRow& row);
  void QueueItemFlight(vec2 from, vec2 to, const BattleItemRow& row);  // throws a pickup there, a few in each frame
  void Update();

  const LauncherCreator& GetWeaponLauncher(int weaponId);
  const LauncherCreator& GetBulletLauncher(int bulletId);

 private:
  struct BulletKind;
  struct ItemFlight {
    vec2 from, to;
    const BattleItemRow* row;
  };
  EntityGoData* make(const EntityRow& row, std::span<const vec2> positions, EntityBehaviourType type,
                     int entityCounter);
  BulletKind* kindOf(int bulletId);
  ecs::Blueprint itemOf(vec2 position, const BattleItemRow& row);
  CWeaponData weaponOf(const WeaponRow& row, const WeaponStats& stats, vec2 offset) const;
  bool isLeftOut(const BattleItemRow& row) const;

  Battle& battle_;
  SingleId bulletSerial_{1}, guideSerial_{0x3FFFFFFF};
  std::unordered_map<int, std::shared_ptr<BulletKind>> bulletKinds_;
  std::unordered_map<int, LauncherCreator> weaponLaunchers_, bulletLaunchers_;
  std::deque<ItemFlight> flights_;
};

}  // namespace game
