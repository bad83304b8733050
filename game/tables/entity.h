// The creatures of a battle: the hero, ordinary monsters, elites, bosses and the walls of their arenas.
#pragma once

#include "game/tables/choices.h"
#include "game/tables/table.h"

namespace game {

struct EntityRow {
  int ID;
  std::string Desc;
  int NameId;  // shown above a boss's health bar
  int DescId;
  int Type;                     // an EntityKind
  std::vector<float> FxOffset;  // position of effects: x, z, scale; or empty
  float FxSpawnAlertScale;      // scale of the mark that announces it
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
  float MoveSpeedLimit;                    // can't be exceeded by any effect
  float Mass;                              // 0: never pushed back
  std::vector<int> WeaponId;               // the hero learns all of them, a monster only has the first
  std::vector<float> FirePosOffset;        // x, z; or empty
  int SpinId;                              // Resources id of a skeleton; 0: drawn from a sheet
  int ControllerId;                        // 0: simply walks to the hero
  JsonObject ControllerParam;              // the controller defines the keys
  std::vector<JsonObject> ComponentParam;  // by "Index": see entityParts
  int IdleStartIndex;                      // frames of its sheet
  int IdleEndIndex, DeathStartIndex, DeathEndIndex;
  int OnDeathWeaponId;           // fired once at the place where it dies
  std::vector<float> JellyRate;  // squash when hit: strength, and factor for its duration; empty: none
  int DeadTime;                  // seconds until it disappears; 0: never
  int BlockID;                   // entity that forms the walls of a boss's arena
  int BlockCount;
  float UnlockZBetweenBossAndPlayer;  // how far ahead of the hero a boss's arena is, if the sides are open
  std::vector<float> BlockRange1;     // the size of that arena: radius, or half width and half depth
  float BlockRange2;                  // half its depth, if only the top and bottom are open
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
  // Whether the row with this id is a boss.
  bool ContainBoss(int id) const;
};

// Position and scale of an effect on the entity.
struct FxPlace {
  vec3 position{0}, scale{1};
};

namespace CsvAssistant {
FxPlace GetFxOffsetPosAndScale(const EntityRow& row);
const EntityCsv& GetEntityCsv();
}  // namespace CsvAssistant

}  // namespace game
