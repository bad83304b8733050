// Rules for the tables of the battle: creatures, weapons and supplies, chapters and waves, pickups.
#include "game/tables/choices.h"
#include "game/tables/drop.h"
#include "game/tables/entity.h"
#include "game/tables/item.h"
#include "game/tables/mission.h"
#include "game/tables/stats.h"
#include "game/tables/weapon.h"
#include "tools/content/check.h"

namespace content {

using namespace game::CsvAssistant;

namespace {

// Rows that are looked up by a fixed number may be absent; the rules then pass over them.
void checkEntities(Check& check) {
  const game::EntityRow* hero = GetEntityCsv().GetRowByKey(10001);
  if (hero && hero->ControllerId) check.wrong(hero, "ControllerId", "the hero is steered by the player");
  if (hero && hero->WeaponId.empty()) check.wrong(hero, "WeaponId", "the hero begins with a weapon");
  for (const game::EntityRow& row : GetEntityCsv().GetTable()) {
    const bool isBoss = row.kind() == game::EntityKind::Boss;
    const std::string face = "Atlas/monstericon/" + std::to_string(row.ID);
    if (isBoss && !check.has("Path", face)) check.wrong(&row, "ID", "has no face: there is no " + face);
  }
  // Each of these heads must carry its own ID as ControllerId: 30027 needs 30027.
  for (int head : {30005, 30027, 30028}) {
    const game::EntityRow* row = GetEntityCsv().GetRowByKey(head);
    if (row && row->ControllerId != head) {
      check.wrong(row, "ControllerId", "a thrown head is steered by its own number");
    }
    if (row && row->kind() == game::EntityKind::Boss)
      check.wrong(row, "Type", "a thrown head is no boss: it would stop the waves");
  }
}

// Level n of a line needs level n − 1 and nothing else. If the list begins with -1, the row is never offered.
template <class Row>
void checkLevels(Check& check, const Row& row, const char* column, const std::vector<int>& needs, int line,
                 int Row::*lineColumn) {
  // The last digit of the ID is the level. Row 1013 is level 3 and must need exactly {1012}; a
  // further entry is a mistake too. Levels 0 and 1 have nothing before them and pass.
  const int level = row.ID % 10;
  if (level < 2 || (!needs.empty() && needs[0] < 0)) return;
  if (needs != std::vector{row.ID - 1}) {
    check.wrong(&row, column, "level " + std::to_string(level) + " needs " + std::to_string(row.ID - 1) + " alone");
  }
  // The table is looked up by the name that Row itself carries, which is what makes the cast to
  // Row fit.
  const Row* before = static_cast<const Row*>(tableNamed(Row::columns.name).find(row.ID - 1));
  if (before && before->*lineColumn != line) check.wrong(&row, column, "the level before belongs to another line");
}

// Goes through the weapons twice, because an evolved weapon is compared with the highest ordinary
// level of its line, and that level may stand further down in the table.
void checkSkills(Check& check) {
  std::map<int, int> highest;  // id of the highest ordinary level of each line
  for (const game::WeaponRow& row : GetWeaponCsv().GetTable()) {
    // A new line starts at 0, so its first ordinary row wins. Rows 1011 to 1013 of one line leave
    // 1013.
    if (row.Quality == 1) highest[row.weapon_skill_id] = std::max(highest[row.weapon_skill_id], row.ID);
    if (row.Trajectory < 1 && row.BulletID) check.wrong(&row, "Trajectory", "fires nothing");
  }
  for (const game::WeaponRow& row : GetWeaponCsv().GetTable()) {
    const std::vector<int>& needs = row.limit_skill_active;
    // Quality 0 is allowed only for rows that are never offered, marked by a -1 in the list.
    if (row.Quality == 0 && !holds(needs, -1)) check.wrong(&row, "Quality", "what is offered is ordinary or evolved");
    if (row.Quality == 1) {
      checkLevels(check, row, "limit_skill_active", needs, row.weapon_skill_id, &game::WeaponRow::weapon_skill_id);
    } else if (row.Quality == 2 && !holds(needs, -1) && !holds(needs, highest[row.weapon_skill_id])) {
      check.wrong(&row, "limit_skill_active", "an evolved weapon needs the highest level of its line");
    }
  }
  for (const game::SupplyRow& row : GetSupplyCsv().GetTable()) {
    checkLevels(check, row, "limit_skill", row.limit_skill, row.Supply_type, &game::SupplyRow::Supply_type);
  }
  for (const game::BulletRow& row : GetBulletCsv().GetTable()) {
    // A circle has one number and other shapes two; View is exempt from the count.
    const size_t needs = row.ShapeType == game::BulletShape::Circle ? 1 : 2;
    if (row.ShapeType != game::BulletShape::View && row.ShapeParam.size() != needs) {
      check.wrong(&row, "ShapeParam", "this shape has " + std::to_string(needs) + " numbers");
    }
  }
  for (int held : {1028, 2002, 2004, 2005, 2006}) {
    const game::FxRow* row = GetFxCsv().GetRowByKey(held);
    if (row && row->LifeTime >= 0) check.wrong(row, "LifeTime", "its owner ends it: below 0");
  }
}

// First gathers the drops that creatures and missions refer to, then checks every drop. A drop
// used in battle must name battle items, while another may name an item from either table.
void checkDrops(Check& check) {
  std::set<int> inBattle = {40001, 40002, 40003};
  for (const game::EntityRow& row : GetEntityCsv().GetTable()) {
    for (const auto* ids : {&row.drop_id, &row.Special_Drop_id_scroll, &row.Special_Drop_id_equip}) {
      inBattle.insert(ids->begin(), ids->end());
    }
  }
  for (const game::MissionRow& row : GetMissionCsv().GetTable()) {
    for (const auto* ring : {&row.ExpStartRange, &row.ExpBattleRange}) {
      // The third number of a range is the id of a drop; a shorter range names none.
      if (ring->size() > 2) inBattle.insert((*ring)[2]);
    }
  }
  for (const game::DropRow& row : GetDropCsv().GetTable()) {
    int weights = 0;
    for (const std::vector<int>& group : row.DropId) {
      // A group is item, weight and one more number. Groups of another length are passed over here
      // and add no weight.
      if (group.size() != 3) continue;
      weights += group[1];
      const bool found =
          group[0] == 0 ||
          (inBattle.contains(row.id) ? GetBattleItemCsv().GetRowByKey(group[0]) != nullptr
                                     : GetItemCsv().GetRowByKey(group[0]) || GetBattleItemCsv().GetRowByKey(group[0]));
      if (!found) check.wrong(&row, "DropId", "no item " + std::to_string(group[0]));
    }
    if (weights <= 0) check.wrong(&row, "DropId", "nothing has a weight");
  }
  for (const game::BattleItemRow& row : GetBattleItemCsv().GetTable()) {
    using namespace game::BattleItemType;
    const bool kept = row.item_type == Equipment || row.item_type == Scroll;  // these keep their id in reward lists
    const bool owned = GetItemCsv().GetRowByKey(row.id);
    if (kept && !owned) check.wrong(&row, "id", "what the hero takes home must be an item");
    if (!kept && owned) check.wrong(&row, "id", "reward lists would take it for the item of this number");
    // The sign is tested before the cast to an unsigned size. With 12 meshes, 11 is the last valid
    // index.
    if (row.mesh_index < 0 || size_t(row.mesh_index) >= GetBattleItemMeshMappingCsv().size()) {
      check.wrong(&row, "mesh_index", "no such mesh");
    }
  }
}

// The mission comes along because it decides whether the sides are open, which limits the bosses
// that a wave may have. The other rules demand that a wave with a timer also says what appears and
// where.
void checkWave(Check& check, const game::MissionRow& mission, const game::WaveRow& wave) {
  const bool ring = !wave.CircleRefreshType.empty();
  if (wave.CircleRefreshTime && (!ring || wave.CircleMonsterPool.empty())) {
    check.wrong(&wave, "CircleRefreshTime", "needs a pool and a place");
  }
  if (wave.CircleRefreshTime2 && (wave.CircleRefreshType2.empty() || wave.CircleMonsterPool2.empty())) {
    check.wrong(&wave, "CircleRefreshTime2", "needs a pool and a place");
  }
  if (wave.DotRefreshTime && (!wave.DotMonsterPool || wave.DotRefreshCount.empty() || wave.DotRefresh_type.empty())) {
    check.wrong(&wave, "DotRefreshTime", "needs a monster, a count and points");
  }
  if (!wave.ElitePoll.empty() && !ring) check.wrong(&wave, "ElitePoll", "an elite comes in the ring, which is missing");

  for (const std::vector<int>& pool : wave.BossPool) {
    for (int id : pool) {
      const game::EntityRow* boss = GetEntityCsv().GetRowByKey(id);
      if (!boss) continue;
      const std::string name = std::to_string(id);
      if (boss->kind() != game::EntityKind::Boss) check.wrong(&wave, "BossPool", name + " is no boss");
      // An LREdgeSize of 0 means open sides. This complaint goes to the boss's own row, so the
      // text names the wave.
      if (mission.LREdgeSize == 0 && boss->BlockRange1.empty()) {
        check.wrong(boss, "BlockRange1", "fights where the sides are open, in wave " + std::to_string(wave.ID));
      }
      if (mission.LREdgeSize == 0 && (boss->ControllerId == 30036 || boss->ControllerId == 30037)) {
        check.wrong(&wave, "BossPool", name + " sweeps between closed sides, and these are open");
      }
      // A boss with a BlockID brings a wall, and the wave must list that id in RecycleMonster for
      // it to be removed.
      if (boss->BlockID && !holds(wave.RecycleMonster, boss->BlockID)) {
        check.wrong(&wave, "RecycleMonster", "the wall of " + name + " would stay");
      }
    }
  }
}

// Checks the list of waves of each mission and passes every wave that exists on to checkWave.
void checkMissions(Check& check) {
  for (const game::MissionRow& row : GetMissionCsv().GetTable()) {
    if (row.TimePart.size() != row.WavePool.size()) check.wrong(&row, "TimePart", "one time for each wave");
    // Finds a time that isn't below the next one, so equal times fail too: {0, 60, 60} is
    // reported, {0, 60, 90} passes.
    if (std::adjacent_find(row.TimePart.begin(), row.TimePart.end(), std::greater_equal{}) != row.TimePart.end()) {
      check.wrong(&row, "TimePart", "each wave begins after the one before");
    }
    for (size_t i = 0; i < row.WavePool.size(); ++i) {
      // Numbers follow from the mission and the position: mission 3 must list 30001, 30002 and so
      // on, without gaps.
      if (row.WavePool[i] != row.ID * 10000 + int(i) + 1) {
        check.wrong(&row, "WavePool", "wave " + std::to_string(i + 1) + " has another number");
      }
      const game::WaveRow* wave = GetWaveCsv().GetRowByKey(row.WavePool[i]);
      if (!wave) continue;
      if (i == 0 && wave->ViewNumber.empty()) check.wrong(wave, "ViewNumber", "the first wave sets the camera");
      checkWave(check, row, *wave);
    }
  }
  for (const game::RoleLevelRow& row : GetRoleLevelCsv().GetTable()) {
    if (row.Exp <= 0) check.wrong(&row, "Exp", "above 0, else the level is never left");
  }
}

}  // namespace

// The four parts share nothing but the check that collects their complaints, so their order
// decides only the order of the list.
void checkBattle(Check& check) {
  checkEntities(check);
  checkSkills(check);
  checkDrops(check);
  checkMissions(check);
}

}  // namespace content
