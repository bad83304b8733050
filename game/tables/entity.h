// The creatures of a battle: the hero, ordinary monsters, elites, bosses and the walls of their arenas.
#pragma once

#include "game/tables/choices.h"
#include "game/tables/table.h"

namespace game {

struct EntityRow {
  int ID;
  std::string Desc;
  int NameId;  // text over a boss's bar
  int DescId;
  int Type;                     // an EntityKind
  std::vector<float> FxOffset;  // where effects sit: x, z, scale; or empty
  float FxSpawnAlertScale;      // of the mark where it is about to appear
  int MatResourceId;
  float Scale;
  std::vector<int> drop_id;                 // one draw from each Drop group when it dies
  std::vector<int> Special_Drop_id_scroll;  // in chapters only, up to the mission's ScrollLimit
  std::vector<int> Special_Drop_id_equip;   // likewise, up to EquipLimit
  float ColliderRadius;
  int NavmeshPriority;
  bool ThroughWall;
  float MaxHp;
  float Ap;  // attack
  float MoveSpeed;
  float MoveSpeedLimit;                    // whatever hastens it
  float Mass;                              // 0: never pushed back
  std::vector<int> WeaponId;               // the hero learns all of them, a monster carries the first
  std::vector<float> FirePosOffset;        // x, z; or empty
  int SpinId;                              // Resources id of a skeleton; 0: drawn from a sheet
  int ControllerId;                        // 0: walks by itself
  JsonObject ControllerParam;              // keys are the controller's
  std::vector<JsonObject> ComponentParam;  // by "Index": see entityParts
  int IdleStartIndex;                      // frames of its sheet
  int IdleEndIndex, DeathStartIndex, DeathEndIndex;
  int OnDeathWeaponId;           // fired once where it falls
  std::vector<float> JellyRate;  // squash when hit: how much, and how many times as long; empty: not at all
  int DeadTime;                  // seconds until it goes by itself; 0: never
  int BlockID;                   // entity that walls in a boss's arena
  int BlockCount;
  float UnlockZBetweenBossAndPlayer;  // how far ahead of the hero a boss's arena lies where the sides are open
  std::vector<float> BlockRange1;     // that arena: radius, or half width and half depth
  float BlockRange2;                  // half the depth of the arena where only the ends are open
  int DeathSoundId;

  EntityKind kind() const { return EntityKind(Type); }

  static constexpr auto columns =
      table("Entity", FIELDS(EntityRow, ID, Desc, NameId, DescId, Type, FxOffset, FxSpawnAlertScale, MatResourceId,
                             Scale, drop_id, Special_Drop_id_scroll, Special_Drop_id_equip, ColliderRadius,
                             NavmeshPriority, ThroughWall, MaxHp, Ap, MoveSpeed, MoveSpeedLimit, Mass, WeaponId,
                             FirePosOffset, SpinId, ControllerId, ControllerParam, ComponentParam, IdleStartIndex,
                             IdleEndIndex, DeathStartIndex, DeathEndIndex, OnDeathWeaponId, JellyRate, DeadTime,
                             BlockID, BlockCount, UnlockZBetweenBossAndPlayer, BlockRange1, BlockRange2, DeathSoundId));
};
class EntityCsv : public Table<EntityRow> {
 public:
  // Whether a row of this id is a boss.
  bool ContainBoss(int id) const;
};

// Where an effect sits on the entity, and its scale.
struct FxPlace {
  vec3 position{0}, scale{1};
};

namespace CsvAssistant {
FxPlace GetFxOffsetPosAndScale(const EntityRow& row);
const EntityCsv& GetEntityCsv();
}  // namespace CsvAssistant

}  // namespace game
