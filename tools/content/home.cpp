// Rules for the tables outside the battle: equipment, shop, tasks, talents, panels.
#include "game/tables/challenge.h"
#include "game/tables/constants.h"
#include "game/tables/equip.h"
#include "game/tables/event.h"
#include "game/tables/gift.h"
#include "game/tables/item.h"
#include "game/tables/mission.h"
#include "game/tables/panel.h"
#include "game/tables/shop.h"
#include "game/tables/stats.h"
#include "game/tables/talent.h"
#include "game/tables/task.h"
#include "game/tables/window_id.h"
#include "tools/content/check.h"

namespace content {

using namespace game::CsvAssistant;

namespace {

// Compares EquipCfg and Item in both directions, then the running totals of the upgrade costs.
void checkEquipment(Check& check) {
  for (const game::EquipCfgRow& row : GetEquipCfgCsv().GetTable()) {
    // An EquipCfg row without an Item row isn't reported here; the test of `item` only keeps the
    // next line from reading through a null pointer.
    const game::ItemRow* item = GetItemCsv().GetRowByKey(row.id);
    if (item && item->type != 1) check.wrong(item, "type", "an item with an EquipCfg row is equipment");
    if (!row.attribute_value.has("Upgrade")) check.wrong(&row, "attribute_value", "lacks \"Upgrade\"");
    // The last two digits of the id count the steps: 1203 needs 1202, while 1201 is a first step
    // and needs nothing before it.
    if (row.id % 100 != 1 && !GetEquipCfgCsv().GetRowByKey(row.id - 1)) {
      check.wrong(&row, "id", "the step before is missing, so this one is never reached");
    }
  }
  for (const game::ItemRow& row : GetItemCsv().GetTable()) {
    if (row.type == 1 && !GetEquipCfgCsv().GetRowByKey(row.id)) check.wrong(&row, "type", "no EquipCfg row");
    if (row.useable == 1 && !GetRandomGiftCsv().GetRowByKey(row.id)) check.wrong(&row, "useable", "no RandomGift row");
    if (row.type == 5 && !GetSelectGiftCsv().GetRowByKey(row.id)) check.wrong(&row, "type", "no SelectGift row");
  }

  // Costs of the rows already passed. A row's total leaves out its own cost: with costs of 10, 20
  // and 30, the totals must read 0, 10 and 30.
  int coins = 0, items = 0, levels = 0;
  for (const game::EquipUpgradeCfgRow& row : GetEquipUpgradeCfgCsv().GetTable()) {
    if (row.cost_coin_total != coins) {
      check.wrong(&row, "cost_coin_total", "the steps before sum up to " + std::to_string(coins));
    }
    if (row.cost_item_total != items) {
      check.wrong(&row, "cost_item_total", "the steps before sum up to " + std::to_string(items));
    }
    // Adds up the single costs instead of trusting the written totals, so one wrong total doesn't
    // make the rows after it look wrong.
    coins += row.cost_coin;
    items += row.cost_item_num;
    // Ends up as the level of the last row, not the highest one, so the rows must stand in rising
    // order for the level_limit check below.
    levels = row.level;
  }
  for (const game::EquipQualityCfgRow& row : GetEquipQualityCfgCsv().GetTable()) {
    if (row.level_limit > levels) check.wrong(&row, "level_limit", "EquipUpgradeCfg ends before");
  }
}

void checkChapters(Check& check) {
  const game::MissionBoxRow* before = nullptr;
  for (const game::MissionBoxRow& row : GetMissionBoxCsv().GetTable()) {
    // Chapter ids may repeat or rise but not fall: in 1, 1, 2, 1 the last row is reported.
    if (before && row.ChapterId < before->ChapterId) {
      check.wrong(&row, "ChapterId", "the gifts of a chapter stand together");
    }
    // A wave id carries its chapter above the last four digits: 30005 belongs to chapter 3. A
    // WaveId of 0 is left out of this check.
    if (row.WaveId && row.WaveId / 10000 != row.ChapterId) check.wrong(&row, "WaveId", "belongs to another chapter");
    const game::MissionRow* chapter = GetMissionCsv().GetRowByKey(row.ChapterId);
    // WavePool and TimePart belong together by index: entry i of one is the wave, entry i of the
    // other its time. Stopping at the shorter list avoids reading past its end, and the test of
    // `chapter` skips gifts whose chapter has no Mission row.
    for (size_t i = 0; chapter && i < std::min(chapter->WavePool.size(), chapter->TimePart.size()); ++i) {
      if (chapter->WavePool[i] == row.WaveId && chapter->TimePart[i] != row.Timedescribe) {
        check.wrong(&row, "Timedescribe", "its wave begins at " + std::to_string(chapter->TimePart[i]));
      }
    }
    before = &row;
  }
  for (const game::MissionRow& row : GetMissionCsv().GetTable()) {
    // Only ids below 1000 count as chapters here, the same limit as for the Mission run in
    // forms.cpp.
    if (row.ID >= 1000) continue;
    for (const char* table : {"OfflineEarnCfg", "ShopDiamondToCoin"}) {
      if (!tableNamed(table).find(row.ID)) {
        check.wrong(&row, "ID", "the chapter lacks its row in " + std::string(table));
      }
    }
  }
  for (const game::OfflineEarnCfgRow& row : GetOfflineEarnCfgCsv().GetTable()) {
    using namespace game::Constant;
    // Turns the hourly yield into that of a quick harvest, with quick_idle_time in seconds: at
    // 7200, an hourly 50 must be displayed as 100.
    for (const auto& [item, hourly] : {std::pair(ItemGoldId, row.hour_gold), {ItemExpId, row.hour_exp}}) {
      const std::vector quick{item, hourly * (quick_idle_time / 3600)};
      // The pair of item and count must match exactly and in this order. Where it stands in
      // other_display doesn't matter, and further entries are allowed.
      if (!std::ranges::count(row.other_display, quick)) {
        check.wrong(&row, "other_display",
                    "a quick harvest brings " + std::to_string(quick[1]) + " of item " + std::to_string(item));
      }
    }
  }
  for (const game::ChallengeRow& row : GetChallengeCsv().GetTable()) {
    // checkForms() has already reported a list of another length; going on would read entries that
    // may not exist.
    if (row.unlock.size() != 2) continue;
    const int kind = row.unlock[0], id = row.unlock[1];
    // Kind 1 waits for a chapter in Mission, kind 2 for another challenge. Any other kind fails
    // both halves and is reported as well.
    if (!(kind == 1 && GetMissionCsv().GetRowByKey(id)) && !(kind == 2 && GetChallengeCsv().GetRowByKey(id))) {
      check.wrong(&row, "unlock", "never opens");
    }
  }
}

// All tasks together must give enough points for each chest.
template <class Tasks, class Chests>
void checkPoints(Check& check, const Tasks& tasks, const Chests& chests, auto points, auto need, const char* column) {
  // `points` and `need` are pointers to members, so one function serves tables with different
  // column names. Each chest is compared with the full sum, not with what earlier chests leave
  // over: tasks worth 20, 30 and 50 satisfy a chest at 100 but not one at 120.
  int sum = 0;
  for (const auto& task : tasks.GetTable()) sum += task.*points;
  for (const auto& chest : chests.GetTable()) {
    if (chest.*need > sum) check.wrong(&chest, column, "all tasks together give " + std::to_string(sum));
  }
}

void checkOffers(Check& check) {
  for (const game::LimitGiftPackRow& row : GetLimitGiftPackCsv().GetTable()) {
    if (row.TriggerParam.size() != (row.TriggerType == 101 ? 2 : 1)) {
      check.wrong(&row, "TriggerParam", "101 has two numbers, the others one");
    }
  }
  // Pairs of CardType and EquityType that must each have a MonthCard row. They are listed one by
  // one because the two cards need different numbers of benefits.
  const std::pair<int, int> benefits[] = {{7001, 1}, {7001, 2}, {7001, 3}, {7002, 1},
                                          {7002, 2}, {7002, 3}, {7002, 4}, {7002, 5}};
  for (const auto& [card, type] : benefits) {
    const auto& rows = GetMonthCardCsv().GetTable();
    if (std::none_of(rows.begin(), rows.end(),
                     [&](const auto& row) { return row.CardType == card && row.EquityType == type; })) {
      check.missing("MonthCard", "card " + std::to_string(card) + " lacks benefit " + std::to_string(type));
    }
  }
  // Adds up the displayed rates separately for each box, wherever its rows stand in the table.
  std::map<int, double> rates;
  for (const game::RateRow& row : GetRateCsv().GetTable()) rates[row.type] += row.rate_display;
  for (const auto& [box, sum] : rates) {
    // The tolerance allows for rounded percentages: three entries of 33.33 sum up to 99.99 and
    // pass.
    if (std::abs(sum - 100) > 0.1) {
      check.missing("Rate", "box " + std::to_string(box) + " sums up to " + std::to_string(sum) + " %");
    }
  }
  checkPoints(check, GetDailyTaskCsv(), GetDailyActiveCsv(), &game::DailyTaskRow::DailyActiveReward,
              &game::DailyActiveRow::Requirements, "Requirements");
  checkPoints(check, GetWeeklyTaskCsv(), GetWeeklyActiveCsv(), &game::WeeklyTaskRow::WeeklyActiveReward,
              &game::WeeklyActiveRow::Requirements, "Requirements");
  checkPoints(check, GetSevenDayTaskCsv(), GetSevenDayActiveRewardCsv(), &game::SevenDayTaskRow::Active,
              &game::SevenDayActiveRewardRow::NeedActive, "NeedActive");
}

void checkTalents(Check& check) {
  const game::TalentRow* before = nullptr;
  for (const game::TalentRow& row : GetTalentCsv().GetTable()) {
    // Only neighbours within the same thousand are compared, so the limit may start low again
    // between 1005 and 2001. Equal limits are fine.
    if (before && before->Id / 1000 == row.Id / 1000 && row.LevelLimit < before->LevelLimit) {
      check.wrong(&row, "LevelLimit", "falls behind the talent before");
    }
    // The keys of the JSON object serve as keys into Attribute, so a misspelled one is noticed
    // here.
    for (const auto& member : row.Value.members()) {
      if (!GetAttributeCsv().GetRowByKey(member.name)) {
        check.wrong(&row, "Value", "no Attribute row says how " + member.name + " is shown");
      }
    }
    before = &row;
  }
}

// Panels whose code relies on a value in their row.
struct Window {
  std::vector<int> ids;
  // A pointer to the column lets one loop check different columns. `name` must be kept in step
  // with it by hand, since it is what the complaint shows.
  int game::PanelUIRow::*column;
  const char* name;
  bool set;  // true: the value must not be 0
  const char* why;
};

const Window windows[] = {
    {{1, 2, 3, 4, 6, 7, 11, 12, 13, 14},
     &game::PanelUIRow::IsSupportBack,
     "IsSupportBack",
     false,
     "must not close by the back key"},
    {{5, 47}, &game::PanelUIRow::IsSupportBack, "IsSupportBack", true, "answers the back key"},
    {{4, 7, 11, 12}, &game::PanelUIRow::Order, "Order", false, "is raised among the stacked ones"},
    {{9, 10, 26}, &game::PanelUIRow::Order, "Order", true, "covers everything"},
    {{1}, &game::PanelUIRow::Notui, "Notui", false, "is asked for among the open windows"},
    {{12, 14, 24, 25, 33, 38, 43, 62, 89, 139, 140, 144, 175, 178, 179},
     &game::PanelUIRow::IssDestroy,
     "IssDestroy",
     true,
     "is built anew each time"},
};

void checkPanels(Check& check) {
  for (const game::PanelUIRow& row : GetPanelUICsv().GetTable()) {
    // The name in the table must equal the one that nameOf() gives for the id, so renaming a
    // window means changing both.
    const std::string_view name = nameOf(game::WindowID(row.ID));
    if (row.Name != name) check.wrong(&row, "Name", "that window is called " + std::string(name));
  }
  // A value is reported when being nonzero differs from `set`: window 9 with Order 0 fails because
  // its rule wants a value, window 4 with Order 5 fails because its rule wants 0.
  for (const Window& rule : windows) {
    for (int id : rule.ids) {
      const game::PanelUIRow* row = GetPanelUICsv().GetRowByKey(id);
      if (!row) {
        check.missing("PanelUI", "the game needs row " + std::to_string(id));
      } else if ((row->*rule.column != 0) != rule.set) {
        check.wrong(row, rule.name, "this panel " + std::string(rule.why));
      }
    }
  }
  const auto& steps = GetGuideCsv().GetTable();
  if (std::none_of(steps.begin(), steps.end(), [](const game::GuideRow& row) { return row.guideGroup == 3; })) {
    check.missing("guide", "the game asks for group 3 before the first chapter");
  }
}

}  // namespace

// The checks don't build on each other's results, so their order matters little: run() sorts the
// complaints afterwards.
void checkHome(Check& check) {
  checkEquipment(check);
  checkChapters(check);
  checkOffers(check);
  checkTalents(check);
  checkPanels(check);
}

}  // namespace content
