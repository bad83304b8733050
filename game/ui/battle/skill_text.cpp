/*
 * Chooses what a card says: a supply's text with its effect filled in, a weapon's own text if it
 * is new or evolved, or else the gains over the level that the hero has.
 */
#include "game/ui/battle/skill_text.h"

#include <cmath>

#include "game/localisation/language_manager.h"

namespace game {

namespace {

// Rounds, because 1.15 - 1 falls just short of 0.15 and would be cut to 14.
int percent(double part) { return int(std::lround(100 * part)); }

// Lists the first three stats that improve, in the order of the table below. A shorter cooldown is
// a gain: from 2 to 1.5 seconds gives 25.
std::string gains(const WeaponRow& row, const WeaponRow& before) {
  constexpr size_t Room = 3;  // number of lines on a card
  const std::pair<const char*, int> all[] = {{"SkillGain_Damage", percent(row.ApRate / before.ApRate - 1)},
                                             {"SkillGain_Shots", row.Trajectory - before.Trajectory},
                                             {"SkillGain_Size", percent(row.ShapeRate / before.ShapeRate - 1)},
                                             {"SkillGain_Sooner", percent(1 - row.CdTime / before.CdTime)},
                                             {"SkillGain_Speed", percent(row.SpeedRate / before.SpeedRate - 1)}};
  std::vector<std::string> told;
  for (const auto& [key, gain] : all)
    if (gain > 0 && told.size() < Room) told.push_back(say(key, gain));
  return LanguageManager::Instance().FormatList(told);
}

// The effect in percent. Most stats are factors, one is a share, and some are already in percent.
int effectOf(const SupplyRow& row) {
  // Only the first parameter is told, so a row needs at least one.
  const JsonObject::Member& stat = row.Params.members().front();
  // A factor of 1.15 gives 15, and 0.9 gives 10; below, a share of 0.05 gives 5, and 20 stays 20.
  if (stat.name.ends_with("Rate")) return std::abs(percent(stat.number - 1));
  return stat.number < 1 ? percent(stat.number) : int(stat.number);
}

}  // namespace

std::string DescribeSkill(const SkillInfo& skill, int before) {
  if (skill.Kind == SkillKind::Supply) {
    return say(skill.DescId, effectOf(*CsvAssistant::GetSupplyCsv().GetRowByKey(skill.Id)));
  }
  if (skill.IsEvolved || before == 0) return say(skill.DescId);
  const WeaponCsv& weapons = CsvAssistant::GetWeaponCsv();
  // The levels of a weapon have consecutive ids: for id 10113 at level 3 and a present level of 2,
  // the row before is 10112.
  return gains(*weapons.GetRowByKey(skill.Id), *weapons.GetRowByKey(skill.Id - skill.Level + before));
}

}  // namespace game
