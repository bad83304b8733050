/*
 * Looks up a chapter's balance targets and turns a gear quality and a strength into the attributes
 * of a matching hero. plannedHero first collects the stats, unique stats and weapons of the gear,
 * then appends two corrections that pull attack and health to the wanted total. plannedDrops reads
 * the talent flag that plannedHero has set, so it needs the finished hero.
 */
#include "game/battle/core/chapter_plan.h"

#include <algorithm>
#include <array>

#include "game/tables/entity.h"
#include "game/tables/equip.h"

namespace game {

namespace {

// Matches a row whose skill list is exactly this one weapon. The result is dereferenced unchecked,
// so the table must hold such a row for the quality.
const EquipCfgRow& pieceWith(int weapon, int quality) {
  const std::vector<EquipCfgRow>& all = CsvAssistant::GetEquipCfgCsv().GetTable();
  return *std::ranges::find_if(all, [=](const EquipCfgRow& row) {
    return row.quality == quality && row.weapon_skill_id == std::vector{weapon};
  });
}

}  // namespace

const ChapterPlan& planOf(int chapter) {
  static constexpr std::array<ChapterPlan, PlannedChapters> plans{{{1, 0, 287},
                                                                   {1.5f, 1, 337},
                                                                   {2.8f, 2, 375},
                                                                   {3.7f, 3, 373},
                                                                   {4.2f, 4, 404},
                                                                   {5.8f, 4, 411},
                                                                   {6.4f, 5, 435},
                                                                   {8, 5, 434},
                                                                   {10.8f, 6, 464},
                                                                   {12.5f, 6, 495},
                                                                   {13.3f, 7, 522},
                                                                   {14.2f, 7, 553}}};
  // Chapter 3 reads index 2: strength 2.8, quality 2, 375 seconds. Outside the table at() throws,
  // for chapter 0 too, since -1 becomes a huge size_t.
  return plans.at(size_t(chapter - 1));
}

PlayerAttributes plannedHero(int quality, float strength, int held) {
  constexpr int Hero = 10001;
  PlayerAttributes hero;
  if (held > 0) hero.SkillIds = {held};
  // Quality 2 walks 3010402, 3020402 and so on to 3060402, six pieces; quality 0 skips the loop.
  for (int piece = 3010400 + quality; quality > 0 && piece < 3070000; piece += 10000) {
    const EquipCfgRow& usual = *CsvAssistant::GetEquipCfgCsv().GetRowByKey(piece);
    const EquipCfgRow& row = held > 0 && !usual.weapon_skill_id.empty() ? pieceWith(held, quality) : usual;
    std::ranges::copy(StatsGroup::JsonToStatsItems(row.plus_value), std::back_inserter(hero.Stats));
    for (const JsonObject& own : row.Uniq_value) {
      if (own.has("Id")) hero.UniqueStats[own.whole("Id")] = StatsGroup::JsonToStatsItems(own);
    }
    std::ranges::copy(row.weapon_id, std::back_inserter(hero.WeaponIds));
  }
  hero.MonsterDevourer = quality >= 2;  // talents usual by then: Picnic and Head Start
  hero.TalentBonus = quality >= 5;
  const EntityRow& wick = *CsvAssistant::GetEntityCsv().GetRowByKey(Hero);
  // Measured before either correction is appended, so both start from the gear alone.
  const StatsGroup worn = StatsGroup().MergeEntity(Hero).Accumulate(hero.Stats);
  // Treats the gear as a factor on the base value: with base 100, worn 150 and strength 3 it adds
  // 100 * (3 * 100 / 150 - 1) = 100, and 200 * 1.5 gives the wanted 300.
  hero.Stats.push_back({StatsGroup::Ap, wick.Ap * (strength * wick.Ap / worn.GetAp() - 1)});
  hero.Stats.push_back({StatsGroup::MaxHp, wick.MaxHp * (strength * wick.MaxHp / float(worn.GetMaxHp()) - 1)});
  return hero;
}

std::optional<KillDropPlan> plannedDrops(const PlayerAttributes& hero) {
  constexpr int food = 50;  // for a whole day
  return KillDropPlan::Create({}, 0, hero.MonsterDevourer ? food : 0, 0, {});
}

}  // namespace game
