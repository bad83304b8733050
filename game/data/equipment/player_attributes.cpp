/*
 * Gathers the hero's stats in one list, which TotalsOf then adds up. BuildPlayerAttributes
 * collects the worn pieces first, then the talents, then the share that talents add to the
 * equipment's own values. The order matters, because that share is computed from a copy of the
 * list made between the first two steps.
 */
#include "game/data/equipment/player_attributes.h"

#include "game/data/equipment/equip_manager.h"
#include "game/data/rules/talents.h"
#include "game/framework/saturate.h"
#include "game/tables/entity.h"
#include "game/tables/equip.h"
#include "game/tables/talent.h"

namespace game::VornethOutside {

static constexpr int Hero = 10001;  // the hero's Entity row

static void append(auto& list, const auto& more) { list.insert(list.end(), more.begin(), more.end()); }

static float sum(const std::vector<StatsItem>& stats, int index) {
  float total = 0;
  for (const StatsItem& item : stats) total += item.Index == index ? item.Value : 0;
  return total;
}

PlayerAttributes BuildPlayerAttributes() {
  PlayerAttributes hero;
  hero.PlayerRow = CsvAssistant::GetEntityCsv().GetRowByKey(Hero);
  for (const EquipItemData* piece : EquipManager::Instance().GetWornEquips()) {
    const EquipCfgRow* row = piece->CfgRow();
    if (!row) continue;
    append(hero.Stats, piece->GetBattleStats());
    for (const JsonObject& unique : row->Uniq_value) {
      // Values with the same Id from several pieces end up in one list; a value without an Id is
      // skipped.
      if (unique.has("Id")) append(hero.UniqueStats[unique.whole("Id")], StatsGroup::JsonToStatsItems(unique));
    }
    append(hero.SkillIds, row->weapon_skill_id);
    append(hero.WeaponIds, row->weapon_id);
  }
  const std::vector<StatsItem> equipStats = hero.Stats;

  std::map<std::string, float> extra;
  for (const TalentItemData* talent : TalentRules::GetLearnedTalents()) {
    append(hero.Stats, StatsGroup::JsonToStatsItems(talent->Row->Value, true));
    StatsGroup::AccumulateExtraAttributes(extra, talent->Row->Value);
  }
  // A missing name reads as 0 here, while the Monster flags below ask only whether the name is
  // present, whatever its value.
  hero.ReselectCount = saturated<int>(extra["Reselect"]);
  hero.TalentBonus = saturated<int>(extra["Talent"]);
  hero.DarkView = extra["DarkView"];
  hero.MonsterHunter = extra.contains("MonsterHunter");
  hero.MonsterDevourer = extra.contains("MonsterDevourer");
  hero.MonsterPredator = extra.contains("MonsterPredator");
  hero.MonsterResearcher = extra.contains("MonsterResearcher");

  const float share = extra["EquipmentPercent_BaseValue"];  // share of the equipment's values that is added on top
  for (const int index : {StatsGroup::Ap, StatsGroup::MaxHp}) {
    // With 200 attack from equipment, a share of 0.1 adds 20. Attack from talents doesn't grow by
    // it, and a zero or negative result is left out.
    if (const float more = sum(equipStats, index) * share; more > 0) hero.Stats.push_back({index, more});
  }
  return hero;
}

StatsGroup TotalsOf(const PlayerAttributes& hero) {
  return StatsGroup().MergeEntity(hero.PlayerRow ? hero.PlayerRow->ID : 0).Accumulate(hero.Stats);
}

}  // namespace game::VornethOutside
