#include "game/ui/battle/skill_text.h"

#include <cmath>

#include "game/localisation/language_manager.h"

namespace game {

namespace {

int percent(double part) { return int(std::lround(100 * part)); }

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
  const JsonObject::Member& stat = row.Params.members().front();
  if (stat.name.ends_with("Rate")) return std::abs(percent(stat.number - 1));
  return stat.number < 1 ? percent(stat.number) : int(stat.number);
}

std::string_view signIn(std::string_view text) {  // "-" in "(-{0}%)"; "-%" in languages with the percent sign first
  const size_t number = text.find("{0}");
  if (number == text.npos) return {};
  const std::string_view upToIt = text.substr(0, number);
  return upToIt.substr(upToIt.find_last_not_of("+-%") + 1);
}

}  // namespace

std::string DescribeSkill(const SkillInfo& skill, int before) {
  const int idBefore = skill.Id - skill.Level + before;
  if (skill.Kind == SkillKind::Supply) {
    const auto effect = [](int id) { return std::to_string(effectOf(*CsvAssistant::GetSupplyCsv().GetRowByKey(id))); };
    const std::string text = say(skill.DescId, "{0}"), now = effect(skill.Id);
    return Utils::FormatString(
        text, before == 0 ? now : Utils::FormatString("{0}\u00a0›\u00a0{1}{2}", effect(idBefore), signIn(text), now));
  }
  const WeaponCsv& weapons = CsvAssistant::GetWeaponCsv();
  return skill.IsEvolved || before == 0 ? say(skill.DescId)
                                        : gains(*weapons.GetRowByKey(skill.Id), *weapons.GetRowByKey(idBefore));
}

}  // namespace game
