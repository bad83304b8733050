// The rules of home: talents, tasks, and the harvest of the night.
#include "game/data/neighbours.h"
#include "game/data/rules/hang_up.h"
#include "game/data/rules/item_lists.h"
#include "game/data/rules/items.h"
#include "game/data/rules/talents.h"
#include "game/data/rules/tasks.h"
#include "game/data/server_clock.h"
#include "game/protocol/hangup.pb.h"
#include "game/protocol/talent.pb.h"
#include "game/protocol/task.pb.h"
#include "game/spare/daily_chapter_info.h"
#include "tests/game/data/player.h"
#include "tests/game/log.h"

using namespace game;

// Runs one small talent table through rows of level, purse and progress, then lets a faked server
// answer an unlock. Talents 1001 to 1003 cost item 2, and 2001 costs three of item 3.
TEST(Talents, AreLearnedInOrderByWhoCanPay) {
  Player player{{"Talent",
                 "Id Value LevelLimit NeedItem ItemNum",
                 {"1001 {} 1 2 100", "1002 {} 1 2 130", "2001 {} 2 3 3", "1003 {} 3 2 180"}}};
  using namespace VornethOutside::TalentRules;
  using enum TalentUnlockState;
  // The state, canBuy and dot are separate answers. In the third row 1001 is already learned: its
  // state is still CanUnlock, it can't be bought again, and the dot shows because 999 gold pays
  // the 130 for 1002.
  const struct {
    int level, gold, strands, ordinary, advanced, id;
    TalentUnlockState state;
    bool canBuy, dot;
  } cases[] = {
      {1, 99, 0, 0, 0, 1001, CanNotUnlockNotEnoughGold, false, false},
      {1, 100, 0, 0, 0, 1001, CanUnlock, true, true},
      {1, 999, 0, 1001, 0, 1001, CanUnlock, false, true},
      {1, 999, 0, 1001, 0, 1003, CanNotUnlockUserLevelLimit, false, true},
      {3, 999, 0, 1001, 0, 1003, CanNotUnlockLevelJump, false, true},
      {3, 0, 2, 1003, 0, 2001, CanNotUnlockNotEnoughDNA, false, false},
      {3, 0, 3, 1003, 0, 2001, CanUnlock, true, true},
      {3, 999, 9, 1003, 2001, 2001, CanUnlock, false, false},
  };
  // Rows four and five ask for 1003 with just 1001 learned. At level 1 the answer is the level
  // limit, though 1002 is missing as well, so the level is judged before the jump; at level 3 the
  // jump is what remains.
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    player->UserInfo.Level = c.level;
    player->SetGold(c.gold);
    // Replaces the whole list, so no strands of the row before are left to pay with.
    player->ItemInfo.Items = {{3, c.strands, 1}};
    ApplyProgress(uint32_t(c.ordinary), uint32_t(c.advanced));
    EXPECT_EQ(CheckUnlock(c.id), c.state);
    EXPECT_EQ(GetTalent(c.id)->CanBuy(), c.canBuy);
    EXPECT_EQ(HasUnlockable(), c.dot);
  }
  EXPECT_EQ(LevelGroups().size(), 3u);
  // Progress up to 1002 and 2001 covers 1001, 1002 and 2001, but not 1003.
  EXPECT_EQ(GetLearnedTalents(2001, 1002).size(), 3u);

  // Answers inside the call, so the result can be checked right after the request. It gives 2002
  // just for a request whose text is exactly the advanced flag; the count of 2 below therefore
  // also shows that the flag was sent.
  neighbours().ask = [](const std::shared_ptr<Message>& request, bool, const Neighbours::Answered& answered) {
    Proto::Talent::TalentUpgradeResponse answer;
    answer.set_talentordinary(1002);
    answer.set_talentadvanced(request->ShortDebugString() == "isAdvanced: true" ? 2002 : 0);
    answered(&answer, 0);
  };
  RequestTalentUnlock(true, {}, {});
  neighbours().ask = Neighbours().ask;
  // The table has no row 2002, so the count comes from the number itself and not from counting
  // rows.
  EXPECT_EQ(GetAdvancedCount(), 2);
}

TEST(Items, ComeOutOfCellsAndTexts) {
  const Player player{{"Item", "id type", {"1 0"}}};
  using namespace GameUtils::Item;
  const auto text = [](const std::vector<DropItemData>& items) {
    std::string all;
    for (const DropItemData& item : items) all += Utils::FormatString("{0}x{1} ", item.DropId, item.DropCount);
    return all;
  };
  // A group without a count, here {7}, is left out, while both entries of item 2 stay apart.
  EXPECT_EQ(text(ToDropItemDataList({{2, 10}, {7}, {1, 5}, {2, 7}})), "2x10 1x5 2x7 ");
  // Combining adds equal ids at the place of the first: 10 + 7 = 17, still ahead of item 1.
  EXPECT_EQ(text(ToCombineList({{2, 10}, {1, 5}, {2, 7}})), "2x17 1x5 ");
  // The three parts are type, id and count. A space in front does no harm, and the type survives
  // the way back to text.
  EXPECT_EQ(text({ToDropItemData(" 1,1003,5").value()}), "1003x5 ");
  EXPECT_EQ(ToString(ToDropItemData("0,1,20").value()), "0,1,20");
  const struct {
    const char *text, *told;
  } wrong[] = {{"", "[] is null."},
               {"1,1003", "error1."},
               {"x,1003,5", "error:type."},
               {"1,x,5", "error:id."},
               {"1,1003,", "error:count."}};
  // Each text breaks one thing: the number of parts, the type, the id or the count. No value comes
  // back, and the log names the part that failed.
  for (const auto& w : wrong) {
    const Heard log;
    EXPECT_FALSE(ToDropItemData(w.text)) << w.text;
    EXPECT_TRUE(log.has(w.told)) << log.text;
  }
}

// Builds the task list from a server message, then changes it twice with reward answers. The same
// response object is reused, so the second answer still carries what the first one set.
TEST(Tasks, FollowTheServersAnswers) {
  Player player{
      {"DailyTask", "ID DailyNeed DailyActiveReward Jump", {"1 5 10 2", "2 5 10 3", "3 8 20 3", "5001 2 30 1"}},
      {"DailyActive", "ID Requirements Reward", {"1 20 2,100", "31 60 1,5"}}};
  Proto::Task::TaskGetInfoResponse info;
  const auto add = [&](int id, int progress, bool finished, bool paid) {
    auto& task = *info.mutable_tasks()->add_dailytask();
    task.set_id(uint32_t(id));
    task.set_process(uint64_t(progress));
    task.set_isfinish(finished);
    task.set_isreceive(paid);
  };
  add(1, 5, true, true);
  add(2, 3, false, false);
  add(3, 8, true, false);
  add(5001, 1, false, false);
  add(77, 1, false, false);  // of another version
  info.set_dailytaskactive(20);
  // Bit 31 belongs to neither chest, not even to the one with ID 31, so both must still count as
  // not taken.
  info.set_dailytaskrewardlog(1ull << 31);
  GameTaskData tasks(info);
  const auto order = [&] {
    std::string ids;
    for (const GameTaskItemData& task : tasks.get(TaskType::eDailyTask)->tasks) ids += std::to_string(task.id) + " ";
    return ids;
  };
  // Task 5001 leads although it is unfinished. Then come 3, whose reward waits, 2, which is still
  // running, and 1, which is paid. Task 77 has no row in the table and is dropped.
  EXPECT_EQ(order(), "5001 3 2 1 ");
  // Task 3 can be claimed and the first chest can be opened, yet the answer is 1.
  EXPECT_EQ(tasks.CheckRedDot(TaskType::eDailyTask), 1);
  EXPECT_EQ(tasks.GetMaxActive(TaskType::eDailyTask), 60);
  const auto& chests = tasks.get(TaskType::eDailyTask)->rewards;
  // The activity of 20 just reaches the first chest's requirement of 20, but not the 60 of the
  // second.
  EXPECT_TRUE(chests.at(0).isCanOpen && !chests.at(0).isGot);
  EXPECT_TRUE(!chests.at(1).isCanOpen && !chests.at(1).isGot);

  // The activity still suffices for a chest, but without tasks the data counts as waiting and
  // shows no dot.
  info.clear_tasks();
  EXPECT_TRUE(GameTaskData(info).IsWaiting(TaskType::eDailyTask) && !GameTaskData(info).HasAnyRedDot()) << "a chest";

  Proto::Task::TaskRewardResponse paid;
  paid.set_type(1);
  paid.set_active(40);
  paid.mutable_updatetaskdto()->set_id(3);
  paid.mutable_updatetaskdto()->set_process(8);
  paid.mutable_updatetaskdto()->set_isfinish(true);
  paid.mutable_updatetaskdto()->set_isreceive(true);
  EXPECT_EQ(tasks.UpdateDataByResp(paid), 1);
  EXPECT_EQ(order(), "5001 2 3 1 ");
  // Task 5001 needs 2 and stood at 1. Paying task 3 brings it to 2, though the answer didn't
  // mention it.
  EXPECT_TRUE(tasks.get(TaskType::eDailyTask)->tasks[0].CanReceive()) << "it counts the others";
  EXPECT_EQ(tasks.GetActive(TaskType::eDailyTask), 40);

  paid.set_deletetaskdtoid(2);  // the next of a chain, which this version doesn't know
  paid.mutable_updatetaskdto()->set_id(78);
  // Task 2 goes although its successor 78 has no row and can't take its place; -1 tells that no
  // known task was updated.
  EXPECT_EQ(tasks.UpdateDataByResp(paid), -1);
  EXPECT_EQ(order(), "5001 3 1 ");
}

TEST(TheNightHarvest, PilesUpByItem) {
  Player player;
  HangUpManager& harvest = HangUpManager::Instance();
  // The manager is shared by the whole program, so the start time is set back by hand.
  harvest.StartTimestamp = 0;
  EXPECT_FALSE(harvest.IsOverTwoHours()) << "without a server nobody knows";
  Proto::HangUp::HangUpDto dto;
  const int64_t now = GameUtils::TimeMgr::LocalUTC();
  for (const int count : {3, 4}) {
    dto.add_rewards()->set_configid(2);
    dto.mutable_rewards()->rbegin()->set_count(uint32_t(count));
  }
  dto.set_nowtimestamp(uint64_t(now));
  // 57,590 seconds are ten short of 16 hours: well over two hours, but not yet full. The second
  // message below starts at exactly 57,600, where the pile is full.
  dto.set_timestamp(uint64_t(now - 57'590));
  harvest.UpdateHangUpData(dto, false);
  // Both rewards are of item 2, so they share one entry with 3 + 4 = 7.
  EXPECT_EQ(harvest.GetRewardList().at(0).DropCount, 7);
  EXPECT_TRUE(harvest.IsOverTwoHours());
  EXPECT_FALSE(harvest.IsFull());
  dto.clear_rewards();
  dto.set_timestamp(uint64_t(now - 57'600));
  dto.set_quickcount(5);
  neighbours().extraQuickEarnings = [] { return 2; };
  harvest.UpdateHangUpData(dto, true);
  EXPECT_EQ(harvest.GetRewardList().size(), 1u) << "a quick harvest leaves the pile";
  EXPECT_TRUE(harvest.IsFull());
  // Five quick harvests are used, and even the two extra ones leave none over.
  EXPECT_EQ(harvest.GetQuickLeft(), 0);
  neighbours().extraQuickEarnings = Neighbours().extraQuickEarnings;
}

TEST(ADailyChapter, ComesBackFromItsTextWithTheRulesOfItsDifficulty) {
  DailyChapterInfo info{.ChapterID = 3, .Modifiers = {1}, .Modifiers1 = {2, 3}, .Modifiers2 = {4}};
  // Index 1 picks Modifiers1. It has to survive the way through text, or the copy would answer
  // with the wrong list.
  info.SetDifficultyIndex(1);
  info.RefreshInfo(DailyChapterInfo::eFreeCnt, 2);
  const auto read = FromJson<DailyChapterInfo>(ToJson(info));
  EXPECT_EQ(read.GetValidModifiers(read.DifficultyIndex()), (std::vector<uint32_t>{2, 3}));
  EXPECT_EQ(read.FreeCnt, 2u);
  // An index outside 0 to 2 takes the nearest list: 5 gives the last and -3 the first.
  EXPECT_EQ(read.GetValidModifiers(5), read.Modifiers2);
  EXPECT_EQ(read.GetValidModifiers(-3), read.Modifiers);
  // Text that can't be parsed gives a record with its default values.
  EXPECT_EQ(FromJson<DailyChapterInfo>("{").ChapterID, 0u);
}
