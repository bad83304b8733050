// The creatures of a battle: the hero, ordinary monsters, elites, bosses and the walls of their arenas.
#pragma once

#include "game/tables/table.h"

namespace game {

struct EntityRow {
  int ID;
  std::string Desc;
  int NameId;  // text over a boss's bar
  int DescId;
  int Type;                     // 0 hero, 1 ordinary, 2 elite, 3 boss, 4 wall, 5 roadblock, 6 cloned boss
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
  float MoveSpeedLimit;              // whatever hastens it
  float Mass;                        // 0: never pushed back
  std::vector<int> WeaponId;         // the hero learns all of them, a monster carries the first
  std::vector<float> FirePosOffset;  // x, z; or empty
  int SpinId;                        // Resources id of a skeleton; 0: drawn from a sheet
  int ControllerId;                  // 0: walks by itself
  JsonObject ControllerParam;        // keys are the controller's
  std::vector<JsonObject>
      ComponentParam;  // by "Index": 1 shield, 2 charge now and then, 3 summoner, 4 what it leaves behind
  int IdleStartIndex;  // frames of its sheet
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

  static constexpr auto columns =
      table("Entity", key("ID", &EntityRow::ID), col("Desc", &EntityRow::Desc), col("NameId", &EntityRow::NameId),
            col("DescId", &EntityRow::DescId), col("Type", &EntityRow::Type), col("FxOffset", &EntityRow::FxOffset),
            col("FxSpawnAlertScale", &EntityRow::FxSpawnAlertScale), col("MatResourceId", &EntityRow::MatResourceId),
            col("Scale", &EntityRow::Scale), col("drop_id", &EntityRow::drop_id),
            col("Special_Drop_id_scroll", &EntityRow::Special_Drop_id_scroll),
            col("Special_Drop_id_equip", &EntityRow::Special_Drop_id_equip),
            col("ColliderRadius", &EntityRow::ColliderRadius), col("NavmeshPriority", &EntityRow::NavmeshPriority),
            col("ThroughWall", &EntityRow::ThroughWall), col("MaxHp", &EntityRow::MaxHp), col("Ap", &EntityRow::Ap),
            col("MoveSpeed", &EntityRow::MoveSpeed), col("MoveSpeedLimit", &EntityRow::MoveSpeedLimit),
            col("Mass", &EntityRow::Mass), col("WeaponId", &EntityRow::WeaponId),
            col("FirePosOffset", &EntityRow::FirePosOffset), col("SpinId", &EntityRow::SpinId),
            col("ControllerId", &EntityRow::ControllerId), col("ControllerParam", &EntityRow::ControllerParam),
            col("ComponentParam", &EntityRow::ComponentParam), col("IdleStartIndex", &EntityRow::IdleStartIndex),
            col("IdleEndIndex", &EntityRow::IdleEndIndex), col("DeathStartIndex", &EntityRow::DeathStartIndex),
            col("DeathEndIndex", &EntityRow::DeathEndIndex), col("OnDeathWeaponId", &EntityRow::OnDeathWeaponId),
            col("JellyRate", &EntityRow::JellyRate), col("DeadTime", &EntityRow::DeadTime),
            col("BlockID", &EntityRow::BlockID), col("BlockCount", &EntityRow::BlockCount),
            col("UnlockZBetweenBossAndPlayer", &EntityRow::UnlockZBetweenBossAndPlayer),
            col("BlockRange1", &EntityRow::BlockRange1), col("BlockRange2", &EntityRow::BlockRange2),
            col("DeathSoundId", &EntityRow::DeathSoundId));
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
