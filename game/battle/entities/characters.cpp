// Making characters: the hero, monsters, walls.

#include "engine/base/random.h"
#include "game/battle/actors/mono_entity_controller.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/util/math_vek.h"
#include "game/battle/util/nav_mesh_areas.h"
#include "game/framework/glog.h"
#include "game/tables/choices.h"
#include "game/tables/entity.h"
#include "game/tables/weapon.h"

namespace game {

using ecs::Blueprint, ecs::Entity;

namespace {

// Rank, camp and the flags that go with them.
int64_t putRank(Blueprint& parts, EntityKind kind) {
  // What all enemy ranks share. An ordinary monster passes 0, so its only flag from here is
  // CRollingOver.
  const auto monster = [&](auto rank, int64_t flag) {
    parts.put(rank).put(CRollingOver{}).put(CCamp{Camp::Enemy});
    return flag | ComponentFlags::CRollingOver;
  };
  switch (kind) {
    using enum EntityKind;
    case Ordinary:
      return monster(CNormal{}, 0);
    case Elite:
      return monster(CElite{}, ComponentFlags::CElite);
    case Boss:
      return monster(CBoss{}, ComponentFlags::CBoss);
    case Wall:
      parts.put(CWall{}).put(CCamp{Camp::Wall});
      return ComponentFlags::CWall;
    case Roadblock:
      parts.put(CRoadblock{}).put(CCamp{Camp::Npc});
      return ComponentFlags::CRoadblock;
    case ClonedBoss:
      return monster(CBossCloned{}, ComponentFlags::CBossCloned);
    default:
      // Leaves the blank camp that make has put in.
      return 0;
  }
}

// Has to run after putRank: it puts CCamp for the hero and CRollingOver for controlled monsters
// again, and these values must be the ones that stay.
int64_t putBehaviour(Blueprint& parts, EntityBehaviourType type) {
  using enum EntityBehaviourType;
  switch (type) {
    case Player:
      parts.put(CEntityPlayer{}).put(CEntityMonoControl{}).put(CCamp{Camp::Player}).put(CEntityMoveData{});
      return 0;
    case EnemyStone:
      // Stones get no CEntityMoveData, so code that sets up movement has to check for it, as make
      // does.
      parts.put(CEnemyOutScreenDestroy{50, 50});
      return ComponentFlags::CEnemyNoCollision;
    case EnemyFollow:
      parts.put(CEnemyMoveFollow{}).put(CEntityMoveData{});
      return 0;
    case EnemyMonoControl:
      parts.put(CEntityMonoControl{}).put(CRollingOver{true, true}).put(CEntityMoveData{});
      return 0;
    default:
      parts.put(CEnemyMoveStraight{}).put(CEnemyOutScreenDestroy{50, 50}).put(CEntityMoveData{});
      return 0;
  }
}

// Components that a row adds by "Index".
int64_t putExtras(Blueprint& parts, const EntityRow& row) {
  int64_t flags = 0;
  for (const JsonObject& extra : row.ComponentParam) {
    const auto number = [&](const char* name) { return float(extra.number(name)); };
    switch (EntityPart(extra.whole("Index"))) {
      case EntityPart::Shield:
        parts.put(CShield{extra.whole("ShieldValue")});
        break;
      case EntityPart::Charge:
        parts.put(CBuffIntermittentCharge{number("CdTime"), number("DuringTime"), number("Rate"), number("StartCd")});
        break;
      case EntityPart::Summon:
        parts.put(CSummon{.EntityId = extra.whole("EntityId"),
                          .Count = extra.whole("Count"),
                          .Cd = number("Cd"),
                          .Radius = number("Radius"),
                          .CallTimes = extra.whole("CallTimes")});
        break;
      case EntityPart::DeathCreator:
        // Only marks the entity. What it creates on death is read from the row later, by
        // TryGetDeathCreator.
        flags |= ComponentFlags::CDeathCreator;
        break;
    }
  }
  return flags;
}

}  // namespace

vec2 HeadingOf(EntityBehaviourType type, vec2 from, vec2 hero) {
  using enum EntityBehaviourType;
  switch (type) {
    case EnemyStraightMoveUp:
      return {0, 1};
    case EnemyStraightMoveDown:
      return {0, -1};
    case EnemyStraightMoveLeft:
      return {-1, 0};
    case EnemyStraightMoveRight:
      return {1, 0};
    default:
      // All other types head for the hero: from (0, 0) with the hero at (3, 4) this gives (0.6,
      // 0.8).
      return MathVek::normalised(hero - from);
  }
}

// Builds one blueprint for the whole group, creates all entities from it, then gives each one its
// record, place and controller. The callers must make sure that the pool has enough records,
// because the result of TryPop is used directly. Returns the record of the last one made, or null
// if there are no positions.
EntityGoData* EntityFactory::make(const EntityRow& row, std::span<const vec2> positions, EntityBehaviourType type,
                                  int entityCounter) {
  const bool isHero = type == EntityBehaviourType::Player;
  const int waveId = isHero ? -1 : battle_.waves->CurrentWaveId();
  const StatsGroup group = isHero ? battle_.stats->PlayerGroup : battle_.stats->CreateForEnemy(row.ID, waveId);
  const EntityStats stats = group.ToEntityStats();
  // The scaled size, which the shape component and the physical body share: 20 at a rate of 1.5
  // gives 30.
  const float radius = stats.ShapeRadius * stats.ShapeRate;

  Blueprint parts =
      Blueprint::of(Translation{}, CEntityShapeData{radius}, CId{}, CCamp{}, CHp{stats.MaxHp}, CDestroy{}, CHitBack{},
                    CShield{}, CEntityProperty{stats, row.Mass > 0, entityCounter, row.OnDeathWeaponId},
                    CEntityMoveSpeed{stats.MoveSpeed, row.MoveSpeedLimit}, CBuffAcceleration{}, CDebuffDeceleration{},
                    CDebuffBleed{});
  // The two calls may run in either order, which is fine as they put different components.
  int64_t flags = putRank(parts, row.kind()) | putExtras(parts, row);
  // A controller in the row replaces the movement parts, but type itself is unchanged and still
  // goes to the record and to AttachController.
  flags |= putBehaviour(parts, !isHero && row.ControllerId > 0 ? EntityBehaviourType::EnemyMonoControl : type);
  if (!isHero) {
    parts.put(CEntityEnemy{});
    flags |= ComponentFlags::CEntityEnemy;
    if (row.DeadTime > 0) parts.put(CInterval{float(row.DeadTime), 0});
  }
  const WeaponRow* weapon =
      !isHero && !row.WeaponId.empty() ? CsvAssistant::GetWeaponCsv().GetRowByKey(row.WeaponId[0]) : nullptr;
  if (weapon) {
    const vec2 muzzle = row.FirePosOffset.size() == 2 ? vec2(row.FirePosOffset[0], row.FirePosOffset[1]) : vec2(0);
    // Merged into a copy, so the weapon's values don't alter the group that the monster's own
    // stats came from.
    const WeaponStats fired = StatsGroup(group).MergeWeapon(weapon->ID).ToWeaponStats();
    parts.put(weaponOf(*weapon, fired, muzzle * row.Scale));
  }

  std::vector<Entity> made(positions.size());
  battle_.world.create(parts, made);
  int area = NavMeshAreas::GetArea(row.ThroughWall);
  if (ComponentFlags::ContainBoss(flags)) area |= NavMeshAreas::Jump;  // else bosses get stuck between rock and fence
  EntityGoData* record = nullptr;
  for (size_t i = 0; i < made.size(); ++i) {
    // Everything below uses the corrected position. The area must be settled first, since it
    // decides which ground counts as allowed.
    const vec2 at = battle_.map->ClampToNavBounds(positions[i], area);
    record = battle_.go->TryPop(row, at);
    const auto slot = size_t(record->Index);
    battle_.go->bodies.radius[slot] = radius;
    // Doubled and then cut to eight bits, so priorities from 0 to 127 fit: 3 becomes 6, 127
    // becomes 254.
    battle_.go->bodies.priority[slot] = uint8_t(2 * row.NavmeshPriority);  // odd values lie between two priorities
    battle_.go->bodies.area[slot] = uint8_t(area);
    battle_.go->bodies.on[slot] = type != EntityBehaviourType::EnemyStone;
    record->Entity = made[i];
    record->BehaviourType = type;
    record->CounterType = entityCounter;
    record->Scale = stats.ShapeRate;
    record->AttachAnchorEffect();

    // The record's index is known only now; until here the entity carried the blank CId of the
    // blueprint.
    battle_.world.add(made[i], Translation{at}, CId{record->Index, row.ID, flags});
    if (auto* move = battle_.world.find<CEntityMoveData>(made[i])) move->NextPos = at;
    if (auto* straight = battle_.world.find<CEnemyMoveStraight>(made[i])) {
      straight->Direction = HeadingOf(type, at, battle_.player->Position);
    }
    // The blueprint's counter was rolled once for the whole group. Without a new roll for each,
    // they would all fire at the same moment.
    if (auto* own = battle_.world.find<CWeaponData>(made[i])) own->ReloadCounter = chance().range(0, 0.5f);
    record->SetShieldEffect(battle_.world.find<CShield>(made[i])->Value);
    if (isHero) battle_.player->PlayerGoIndex = record->Index;
    AttachController(battle_, *record, type);
    // Must follow AttachController, which decides whether there is a controller.
    battle_.go->bodies.steered[slot] = record->Controller != nullptr;
    if (isHero) continue;
    // Whatever isn't the hero counts here, walls and roadblocks included.
    ++battle_.go->EnemyCount;
    battle_.EnemyCreated(record->Index, stats);
  }
  return record;
}

// Makes a single character, and is the way to make the hero, whom the group version refuses. It
// passes counter 0 and doesn't report to the waves. Returns null if no record is left or the row
// is missing.
EntityGoData* EntityFactory::CreateCharacterEntity(int entityId, vec2 position, EntityBehaviourType type) {
  if (battle_.go->PoolCount() == 0) {
    GLog::LogWarning("Entity data left zero, can't create entity.");
    return nullptr;
  }
  const EntityRow* row = CsvAssistant::GetEntityCsv().GetRowByKey(entityId);
  if (!row) GLog::LogErrorOnce("Create entity failed, Entity config is null Id: {0}.", entityId);
  return row ? make(*row, {&position, 1}, type, 0) : nullptr;
}

void EntityFactory::CreateCharacterEntities(int entityId, std::span<const vec2> positions, EntityBehaviourType type,
                                            int entityCounter) {
  const int left = battle_.go->PoolCount();
  const EntityRow* row = CsvAssistant::GetEntityCsv().GetRowByKey(entityId);
  if (type == EntityBehaviourType::Player) {
    GLog::LogError("Can't Create Enemy with player type.");
  } else if (left == 0) {
    GLog::LogWarning("Entity data left zero, can't create entity.");
  } else if (left < int(positions.size())) {
    GLog::LogWarning("Entity data not enough, left - {0}, ask - {1}", left, positions.size());
  } else if (!row) {
    GLog::LogErrorOnce("Create entity failed, Entity config is null Id: {0}.", entityId);
  } else {
    // The waves learn the size of the group before make announces its members one by one.
    battle_.waves->OnMonstersCreated(entityCounter, int(positions.size()));
    make(*row, positions, type, entityCounter);
  }
}

// Creates no enemies yet. Each position gets a request in otherWorld and a warning circle that
// lasts as long as the wait.
void EntityFactory::SpawnEnemies(int entityId, std::span<const vec2> positions, EntityBehaviourType type, float delay,
                                 bool exactDelay) {
  if (entityId == 0) {
    GLog::LogError("Delay create entity error, can't handle entity id zero.");
    return;
  }
  // Rolled once for the group, so its members still appear together: a delay of 2 becomes
  // something between 2 and 3 for all of them.
  if (!exactDelay) delay += chance().range(0, 1);
  for (const vec2 at : positions) {
    battle_.otherWorld.create(Blueprint::of(CDelayCallEntity{entityId, at, type, delay}));
    battle_.view.ShowWarningCircle(at, 1, delay);
  }
}

std::optional<EntityFactory::DeathCreatorParams> EntityFactory::TryGetDeathCreator(int entityId) const {
  if (const EntityRow* row = CsvAssistant::GetEntityCsv().GetRowByKey(entityId)) {
    for (const JsonObject& extra : row->ComponentParam) {
      if (EntityPart(extra.whole("Index")) != EntityPart::DeathCreator) continue;
      // The first matching entry wins. A row without one ends in the same error as an unknown id.
      return DeathCreatorParams{extra.whole("EntityId"), extra.whole("Count")};
    }
  }
  GLog::LogError("Can't handle death create entity, entity id error : {0}", entityId);
  return std::nullopt;
}

// Shared by monsters and bullets that carry a weapon. The caller supplies the finished stats;
// nothing is merged from the row here.
CWeaponData EntityFactory::weaponOf(const WeaponRow& row, const WeaponStats& stats, vec2 offset) const {
  return {.LaunchType = row.LaunchType,
          .LaunchParam = row.LaunchParam,
          .LaunchTriggerInterval = row.LaunchInterval,
          .BulletId = row.BulletID,
          .WeaponStats = stats,
          .EntityCorrectOffset = offset,
          .ReloadCounter = chance().range(0, 0.5f)};  // so that those made together don't fire together
}

}  // namespace game
