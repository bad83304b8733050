// The first week: five tasks a day for seven days, starting when the second chapter opens. An eighth day is for
// collecting rewards. Only days on which the player comes count, whatever the clock says.
#include "game/protocol/seven_day_task.pb.h"
#include "game/tables/choices.h"
#include "game/tables/equip.h"
#include "game/tables/event.h"
#include "game/tables/gift.h"
#include "game/tables/item.h"
#include "server/rules.h"
#include "server/server.h"

namespace server {

using namespace Proto::SevenDayTask;

namespace {

constexpr Name Began{"first week"};      // its first day, counted as in `Days`
constexpr Name Paid{"first week paid"};  // by task
constexpr Name Points{"first week points"};
constexpr Name ChestsPaid{"first week chests"};  // a bit for each
constexpr Name Kept{"first week kept"};          // by task: progress at the end of the seventh day
constexpr int64_t Tasks = 7, DaysInAll = 8;      // days

// The current day of the event, from 1; 0 before it begins.
int64_t dayOfIt(Player& player) {
  int64_t& began = player[Began];
  const int64_t days = player[Days];
  // The event begins at the first call that finds the second chapter open. If `Days` is 5 then, a
  // `Days` of 7 is the third day.
  if (!began && player[Chapter] >= 2) began = days;
  // A value above `Days` can't be a count of days. A date three days ago with `Days` at 10 becomes
  // 7, which makes this the fourth day. The limit of 8 turns older dates into a ninth day, when
  // the event is over.
  if (began > days) began = days - std::clamp<int64_t>(player[Today] - began, 0, DaysInAll);  // it used to be a date
  return began ? days - began + 1 : 0;
}

// The last day whose tasks are open; 0 if the event isn't running.
int64_t dayReached(Player& player) {
  const int64_t day = dayOfIt(player);
  // On the eighth day this stays 7, so the tasks of all days can still be claimed. From the ninth
  // on it is 0.
  return day <= DaysInAll ? std::min(day, Tasks) : 0;
}

// An id that isn't in the table counts as quality 0.
int quality(int64_t piece) {
  const EquipCfgRow* row = CsvAssistant::GetEquipCfgCsv().GetRowByKey(int(piece));
  return row ? row->quality : 0;
}

// `done` may exceed `needed`; it is cut only when a record is written.
struct Progress {
  int64_t done, needed;
};

// Works out progress from the player's present state. `progress` decides whether that or the kept
// value counts.
Progress measure(Player& player, const SevenDayTaskRow& task) {
  // The highest value among the pieces owned, or 0 without any. `value` gets both the row and the
  // piece's id, since levels are stored by row while quality depends on the id.
  const auto best = [&](auto&& value) {
    int64_t most = 0;
    for (const auto& [row, piece] : player.all(Piece)) {
      if (piece.now) most = std::max<int64_t>(most, value(row, piece.now));
    }
    return most;
  };
  const auto worn = [&](auto&& value) {  // number of worn pieces that reach the needed value
    int64_t count = 0;
    for (const auto& [slot, row] : player.all(Worn)) {
      if (row.now) count += value(row.now) >= task.Need;
    }
    return count;
  };
  using enum CarnivalTaskType;
  switch (CarnivalTaskType(task.TaskType)) {
    case eLoginDay:
      return {player[Days], task.Need};
    case eStageThrough:
      return {done(player, Deed::Chapter), task.Need};
    case eLevelAchieve:
      return {done(player, Deed::Level), task.Need};
    case eTalentLight:
      return {done(player, Deed::Talent), task.Need};
    case eBigTalentLight:
      // Only the last three digits count: 2015 is a progress of 15.
      return {player[Talents(1)] % 1000, task.Need};
    case eAnyEquipQuality:
      return {best([](int64_t, int64_t piece) { return quality(piece); }), task.Need};
    case eAllEquipQuality:
      // Here `Need` is the quality that each piece must reach, and the goal is six such pieces.
      // Four of them make a progress of 4 out of 6.
      return {worn([&](int64_t row) { return quality(player[Piece(row)]); }), 6};
    case eAnyEquipLevel:
      return {best([&](int64_t row, int64_t) { return player[PieceLevel(row)]; }), task.Need};
    case eAllEquipLevel:
      return {worn([&](int64_t row) { return player[PieceLevel(row)]; }), 6};
    case eMonsterKill:
      return {done(player, Deed::Kill), task.Need};
    case eCoinCost:
      return {done(player, Deed::GoldSpent), task.Need};
    case eDiamondCost:
      return {done(player, Deed::DiamondsSpent), task.Need};
    case eDiamondBoxOpened:
      return {done(player, Deed::Box), task.Need};
    default:
      // Leaves a task of any other type unfinished, so it can't be claimed.
      return {0, 1};
  }
}

Progress progress(Player& player, const SevenDayTaskRow& task) {
  const Progress now = measure(player, task);
  // After the seventh day the value stored by `endFirstWeek` counts, so later play can't complete
  // a task. The goal still comes from the table.
  return dayOfIt(player) > Tasks ? Progress{player[Kept(task.ID)], now.needed} : now;
}

void write(Player& player, const SevenDayTaskRow& task, SevenDayTaskDto& record) {
  const Progress now = progress(player, task);
  record.set_id(uint32_t(task.ID));
  record.set_process(uint32_t(std::min(now.done, now.needed)));
  record.set_isfinish(now.done >= now.needed);
  record.set_isreceive(player[Paid(task.ID)] != 0);
}

void getFirstWeek(Player& player, const SevenDayTaskGetInfoRequest&, SevenDayTaskGetInfoResponse& answer) {
  // `mutable_sevendaydto` creates the record before `write` can tell whether the event is running,
  // so it has to be removed again if not.
  if (!write(player, *answer.mutable_sevendaydto())) answer.clear_sevendaydto();
}

void reward(Player& player, const SevenDayTaskRewardRequest& request, SevenDayTaskRewardResponse& answer) {
  const SevenDayTaskRow* task = CsvAssistant::GetSevenDayTaskCsv().GetRowByKey(int(request.taskid()));
  // Outside the event `dayReached` is 0, which refuses the tasks of day 1 and later.
  need(task && task->Day <= dayReached(player));
  const Progress now = progress(player, *task);
  need(now.done >= now.needed);
  need(!player[Paid(task->ID)], RewardAlreadyGot);
  player[Paid(task->ID)] = 1;
  player[Points] += task->Active;
  player.give(task->Reward);
  answer.set_active(uint32_t(player[Points]));
  // Written after `Paid` is set, so that the record already shows the reward as received.
  write(player, *task, *answer.add_updatetaskdto());
}

void openChest(Player& player, const SevenDayTaskActiveRewardRequest& request,
               SevenDayTaskActiveRewardResponse& answer) {
  const auto* chest = CsvAssistant::GetSevenDayActiveRewardCsv().GetRowByKey(int(request.configid()));
  // Points are only compared, not spent, so the same points can open several chests.
  need(chest && dayReached(player) && player[Points] >= chest->NeedActive);
  int64_t& paid = player[ChestsPaid];
  // `<<` binds more tightly than `&`. Chest 3 has the bit worth 8. The shift is done in `int`, so
  // ids must lie between 0 and 30.
  need(!(paid & 1 << chest->ID), RewardAlreadyGot);
  paid |= 1 << chest->ID;
  for (const auto& reward : chest->Reward) {
    // A reward whose id is in the gift table is a choice between several things. The request has a
    // single index, which applies to each choice in the chest.
    const SelectGiftRow* choice = CsvAssistant::GetSelectGiftCsv().GetRowByKey(reward[0]);
    if (!choice) {
      player.give(reward[0], reward[1]);
      continue;
    }
    need(request.selectidx() < choice->reward.size());
    player.give(choice->reward[request.selectidx()][0], choice->reward[request.selectidx()][1]);
  }
  answer.set_activelog(uint64_t(paid));
}

}  // namespace

bool write(Player& player, SevenDayDto& record) {
  const int64_t day = dayReached(player);
  if (day == 0) return false;
  record.set_days(uint32_t(day));
  // On day 3 with `Today` at 100 this is 98, so the tasks end when day 105 begins and the event
  // when day 106 does. Each day the player misses moves both dates on by one.
  const int64_t first = player[Today] + 1 - dayOfIt(player);  // assuming that the player comes every day
  record.set_taskendtimestamp(uint64_t((first + Tasks) * ADay));
  record.set_endtimestamp(uint64_t((first + DaysInAll) * ADay));
  record.set_active(uint32_t(player[Points]));
  record.set_activelog(uint64_t(player[ChestsPaid]));
  for (const auto& task : CsvAssistant::GetSevenDayTaskCsv().GetTable()) write(player, task, *record.add_tasks());
  return true;
}

void endFirstWeek(Player& player) {
  // Must be called while the seventh day is still the current one, before `Days` rises. Calling it
  // again on that day replaces the kept values with newer ones.
  if (dayOfIt(player) != Tasks) return;
  for (const auto& task : CsvAssistant::GetSevenDayTaskCsv().GetTable()) {
    player[Kept(task.ID)] = measure(player, task).done;
  }
}

bool hasFirstWeekToClaim(Player& player) {
  const int64_t day = dayReached(player);
  // Tests the same conditions as `reward`, so that a task is announced only if it can be claimed.
  const auto waits = [&](const SevenDayTaskRow& task) {
    if (task.Day > day || player[Paid(task.ID)]) return false;
    const Progress now = progress(player, task);
    return now.done >= now.needed;
  };
  const auto chestWaits = [&](const SevenDayActiveRewardRow& chest) {
    return player[Points] >= chest.NeedActive && !(player[ChestsPaid] & 1 << chest.ID);
  };
  const auto& tasks = CsvAssistant::GetSevenDayTaskCsv().GetTable();
  const auto& chests = CsvAssistant::GetSevenDayActiveRewardCsv().GetTable();
  // The check of `day` is needed for the chests: points remain after the event, and `chestWaits`
  // doesn't look at the day.
  return day &&
         (std::any_of(tasks.begin(), tasks.end(), waits) || std::any_of(chests.begin(), chests.end(), chestWaits));
}

Rules firstWeekRules() { return {rule<getFirstWeek>(), rule<reward>(), rule<openChest>()}; }

}  // namespace server
