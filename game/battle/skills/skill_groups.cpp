/*
 * Sorts the rows of the weapon and supply tables into lines and tells which rows the hero may
 * learn next. The catalog's constructor builds the lines once. After that, BattleSkillManager
 * records progress in LearnedIds and in the Current row of a line, and the queries here judge the
 * rows' conditions by those two, so both must be up to date before asking.
 */
#include "game/battle/skills/skill_groups.h"

namespace game {

namespace {

template <class Line, class Row>
void add(std::vector<Line>& lines, int id, const Row& row) {
  // A line is added when its first row turns up, so lines and rows keep the table's order. Rows
  // are held by pointer, so the tables must stay in place as long as the catalog.
  auto line = std::ranges::find(lines, id, &Line::Id);
  if (line == lines.end()) {
    lines.emplace_back().Id = id;
    // Looked up again because growing the vector may have invalidated the iterator.
    line = lines.end() - 1;
  }
  line->Rows.push_back(&row);
}

// The pointer leads into the vector, and BattleSkillManager keeps such pointers, so no line may be
// added or moved after construction.
template <class Line>
Line* lineOf(std::vector<Line>& lines, int id) {
  const auto line = std::ranges::find(lines, id, &Line::Id);
  return line == lines.end() ? nullptr : &*line;
}

// A list only requires something if it begins with an id.
template <class Has>
bool allow(const std::vector<int>& limits, Has&& has) {
  return limits.empty() || limits[0] <= 0 || std::ranges::all_of(limits, has);
}

// Needed beside allow, which takes a leading −1 for no requirement and would let the row through.
bool forbid(const std::vector<int>& limits) { return !limits.empty() && limits[0] == -1; }

}  // namespace

bool SkillGroupState::EvolvesWith(int supplyType) const {
  return std::ranges::any_of(Rows, [=](const WeaponRow* row) {
    const std::vector<int>& partners = row->limit_skill_passive;
    return row->Quality == SkillQuality::Evolved && std::ranges::find(partners, supplyType) != partners.end();
  });
}

SkillCatalog::SkillCatalog() {
  for (const WeaponRow& row : CsvAssistant::GetWeaponCsv().GetTable()) add(WeaponGroups, row.weapon_skill_id, row);
  for (const SupplyRow& row : CsvAssistant::GetSupplyCsv().GetTable()) add(SupplyGroups, row.Supply_type, row);
}

SkillGroupState* SkillCatalog::GetWeaponGroup(int weaponId) {
  const WeaponRow* row = CsvAssistant::GetWeaponCsv().GetRowByKey(weaponId);
  return row ? lineOf(WeaponGroups, row->weapon_skill_id) : nullptr;
}

SupplyGroupState* SkillCatalog::GetSupplyGroup(int supplyId) {
  const SupplyRow* row = CsvAssistant::GetSupplyCsv().GetRowByKey(supplyId);
  return row ? lineOf(SupplyGroups, row->Supply_type) : nullptr;
}

bool SkillCatalog::hasSupply(int type) const {
  return std::ranges::any_of(SupplyGroups, [=](const auto& line) { return line.Id == type && line.Current; });
}

// The active list holds weapon ids, which stay learned after being replaced. The passive list
// holds supply types, for which any level will do.
bool SkillCatalog::isAvailable(const WeaponRow& row) const {
  return !forbid(row.limit_skill_active) && !forbid(row.limit_skill_passive) &&
         allow(row.limit_skill_active, [this](int id) { return LearnedIds.contains(id); }) &&
         allow(row.limit_skill_passive, [this](int type) { return hasSupply(type); });
}

bool SkillCatalog::isAvailable(const SupplyRow& row) const {
  return allow(row.limit_skill, [this](int id) { return LearnedIds.contains(id); });
}

void SkillCatalog::CollectLearnable(const SkillGroupState& line, std::vector<int>& ids) const {
  for (const WeaponRow* row : line.Rows) {
    if (!LearnedIds.contains(row->ID) && isAvailable(*row)) ids.push_back(row->ID);
  }
}

void SkillCatalog::CollectLearnable(const SupplyGroupState& line, std::vector<int>& ids) const {
  for (const SupplyRow* row : line.Rows) {
    // Compares levels because LearnedIds forgets replaced supplies: at level 3, levels 1 and 2 are
    // no longer in it and would be offered again.
    if (SkillLevel(row->ID) > line.Level() && isAvailable(*row)) ids.push_back(row->ID);
  }
}

int SkillCatalog::GetAvailableEvolutionId(const SkillGroupState& line) const {
  for (const WeaponRow* row : line.Rows) {
    // With several evolutions available, the first in the table wins.
    if (row->Quality == SkillQuality::Evolved && isAvailable(*row)) return row->ID;
  }
  return -1;
}

}  // namespace game
