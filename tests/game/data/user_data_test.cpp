// The player's record: what changes it, and which events tell of that.
#include "game/data/user_data.h"

#include "game/data/player_prefs.h"
#include "game/data/rules/player_rules.h"
#include "game/data/server_clock.h"
#include "game/protocol/common.pb.h"
#include "tests/game/data/player.h"

using namespace game;

// Listens to three events while gold and power are set, and checks the dirty mark along with them.
TEST(TheUserRecord, TellsOnceOfEachChange) {
  Player player;
  Events events{EventType::Main_Currency_SetGold, EventType::UIMain_UpdateRedNode,
                EventType::Main_Currency_SetVitality};
  player->SetGold(50);
  // Both events come from one change: the red dot first, then the gold with its new amount.
  EXPECT_EQ(events.take(), "100012 1016:50 ");
  EXPECT_TRUE(player->isDirty);
  // The mark is cleared by hand, so that the next lines can show that setting an equal value
  // doesn't raise it. Power 30 is what a new player has already.
  player->SetDirty(false);
  player->SetGold(50);
  player->SetPower(30);
  EXPECT_EQ(events.take(), "");
  EXPECT_FALSE(player->isDirty);
}

TEST(TheUserRecord, NeitherOwesNorOverflows) {
  Player player;
  player->SetDiamond(5);
  // A debit larger than the balance is refused as a whole; the 5 diamonds stay.
  EXPECT_FALSE(player->AddDiamond(-10));
  EXPECT_EQ(player->UserInfo.Diamond, 5);
  EXPECT_TRUE(player->AddGold(2'000'000'000));
  // Together 4,000,000,000 would not fit an int, so the sum stops at 2147483647 and the call still
  // succeeds.
  EXPECT_TRUE(player->AddGold(2'000'000'000));
  EXPECT_EQ(player->UserInfo.Gold, 2147483647);
}

// A point takes 1200 seconds, and 30 is the most that recovery reaches. Each row gives the power
// and the time, then what must come out when the last stamp was T.
TEST(Power, GrowsByAPointEveryTwentyMinutes) {
  Player player;
  constexpr int64_t T = 1'000'000;
  const struct {
    int power;
    int64_t now;
    bool recovered;
    int after;
    int64_t timestamp;
    int seconds;
  } cases[] = {
      {28, T + 1199, false, 28, T, 1},          {28, T + 2400, true, 30, T + 2400, 1200},
      {29, T + 3700, true, 30, T + 3600, 1100}, {30, T + 9999, false, 30, T, 0},
      {20, T - 1200, false, 20, T, 1200},  // the clock was put back
  };
  // In the third row 3700 seconds hold three whole steps, though just one point fits. The stamp
  // moves to T + 3600, and the 100 seconds already run leave 1100. Power that is full from the
  // start keeps its stamp and waits 0. A clock before the stamp gives no points and a wait of one
  // whole step.
  for (const auto& c : cases) {
    SCOPED_TRACE(c.now - T);
    // Power goes first, because dropping below the maximum restarts the stamp, which would
    // overwrite a T set earlier.
    player->SetPower(c.power);
    player->SetPowerTimestamp(T);
    const auto result = player->RecoverPower(c.now, true);
    EXPECT_EQ(result.recovered, c.recovered);
    EXPECT_EQ(player->UserInfo.Power, c.after);
    EXPECT_EQ(player->UserInfo.PowerTimestamp, c.timestamp);
    EXPECT_EQ(result.secondsToNext, c.seconds);
  }
}

TEST(Power, ThatWasFullForLongDoesntComeBackAtOnce) {
  Player player;
  const int64_t now = GameUtils::TimeMgr::FakeServeUTC();
  player->SetPowerTimestamp(now - 100'000);
  // Falling below the maximum starts the count now. With the old stamp, 100,000 seconds would be
  // worth 83 points and refill everything at once; instead 2400 seconds later bring two, from 5
  // missing to 3.
  player->SetPower(player->UserInfo.MaxPower - 5);
  EXPECT_FALSE(player->RecoverPower(now, true).recovered);
  EXPECT_EQ(player->RecoverPower(now + 2400, true).power, player->UserInfo.MaxPower - 3);
}

TEST(Levels, StayWithinTheirTable) {
  Player player{{"Level", "id exp", {"1 100", "2 200", "3 300"}}};
  player->SetLevel(500);
  EXPECT_EQ(player->UserInfo.Level, 3);
  UserInfoData& user = player->UserInfo;
  // The levels before the third cost 100 + 200, and 7 are added on top.
  EXPECT_EQ(user.ToTotalExp(3, 7), 307);
  const struct { int total, level, exp; } cases[] = {{0, 1, 0}, {100, 2, 0}, {299, 2, 199}, {307, 3, 7}, {99999, 3, 0}};
  // Exactly 100 already reaches level 2 with nothing left over, while 299 is one short of level 3.
  // Far past the table the last level holds and the rest is dropped to 0.
  for (const auto& c : cases) {
    EXPECT_EQ(user.FromTotalExp(c.total).level, c.level) << c.total;
    EXPECT_EQ(user.FromTotalExp(c.total).exp, c.exp) << c.total;
  }

  // Puts in numbers far outside the table, so that loading has to bring them back into range.
  user.Change(user.Level, 2'000'000'000);
  user.SetCelebratedLevel(-2'000'000'000);
  player->SaveData();
  player.load();
  EXPECT_EQ(player->UserInfo.Level, 3) << "whatever the file says";
  EXPECT_EQ(player->UserInfo.CelebratedLevel, 0);
}

// Writes the smallest and the largest int into the fields themselves, past their setters, then
// saves and loads. What is read afterwards must be usable in sums, indexes and loops.
TEST(AnEditedFile, SaysNothingThatTheGameCantCountWith) {
  Player player;
  for (const int end : {std::numeric_limits<int>::min(), std::numeric_limits<int>::max()}) {
    SCOPED_TRACE(end);
    player->UserInfo.Exp = player->UserInfo.BuyPowerCount = end;
    player->MissionInfo.BoxLog = player->MissionInfo.CurChapter = player->MissionInfo.SelectedMission = end;
    player->MissionInfo.CoinDropCnt = end;
    player->ItemInfo.Items = {{.ItemId = 1101, .Count = end}};
    player->SaveData();
    player.load();
    // A negative count is treated as nothing bought, which costs 100; a huge one has no purchases
    // left and gets the price that stands for that.
    EXPECT_EQ(VornethOutside::Currency::GetPowerBuyCost(), end < 0 ? 100 : 99'999'999);
    EXPECT_GE(player->UserInfo.GetTotalExp(), 0);
    EXPECT_GE(player->ItemInfo.Items[0].Count, 0);
    EXPECT_GE(player->MissionInfo.GetNextBoxIndex(), 1);
    EXPECT_EQ(player->MissionInfo.GetPlayableChapter(), end < 0 ? 1 : 12);
    EXPECT_LE(player->MissionInfo.GetSelectedMission(), 12);
    EXPECT_LE(player->MissionInfo.CoinDropCnt, 10'000) << "the next battle would plan them for minutes";
  }
}

TEST(Chapters, EndWhereTheirTableHasAGap) {
  Player player{{"Mission", "ID", {"1", "2", "3", "5"}}};
  MissionInfoData& mission = player->MissionInfo;
  // Chapter 4 is missing, so counting stops at 3 and the row for 5 isn't reached.
  EXPECT_EQ(mission.MaxChapterLimit, 3);
  player->SetDirty(false);
  EXPECT_EQ(mission.GetCurChapter(), 1);
  EXPECT_TRUE(player->isDirty) << "the first question decides it";
  mission.RaiseBestWave(4);
  // One past the limit is allowed and means that all chapters are cleared. The best wave starts
  // over, but the playable chapter stays at 3.
  mission.SetCurChapter(4);
  EXPECT_EQ(mission.BestWaveInChapter, 0);
  EXPECT_EQ(mission.GetPlayableChapter(), 3);
  mission.SetSelectedMission(7);
  EXPECT_EQ(mission.SelectedMission, 3);
}

// Sets the server's bit masks for chapter 2 and asks about trials by id. The bit is the trial's
// Level: 0b1010 has bits 1 and 3, so 21 and 23 are finished, and 0b10 says that just 21 has been
// paid.
TEST(Trials, AreBitsOfTheirChapter) {
  Player player{{"challenge", "ChallengeID MissionID Level unlock", {"21 2 1 1|1", "23 2 3 2|21", "31 3 1 7|1"}}};
  Proto::Common::UserMission mission;
  mission.set_missionid(2);
  (*mission.mutable_challengerecords())[2] = 0b1010;
  (*mission.mutable_challengerewardlogs())[2] = 0b10;
  player->MissionInfo.UpdateFromServer(mission);
  using namespace VornethOutside::Challenge;
  EXPECT_TRUE(IsFinished(23));
  EXPECT_TRUE(IsFinished(21));
  EXPECT_FALSE(IsFinished(31));
  // An id without a row answers no instead of failing.
  EXPECT_FALSE(IsFinished(99));
  EXPECT_TRUE(IsUnlock(21));
  // Its condition names trial 21, which is finished.
  EXPECT_TRUE(IsUnlock(23));
  EXPECT_FALSE(IsUnlock(31)) << "of a kind that nobody knows";
  // Trial 23 is finished but unpaid, which is enough for the page; 21 alone has nothing left to
  // claim.
  EXPECT_TRUE((ChallengePageData{2, {21, 23}}.HasClaimable()));
  EXPECT_FALSE((ChallengePageData{2, {21}}.HasClaimable()));
}

TEST(Chests, OpenWithTheWavesOfTheirChapter) {
  Player player{{"MissionBox",
                 "ID ChapterId WaveId",
                 {"1 1 10003", "2 1 10009", "3 2 20003", "4 2 20006", "5 2 20009", "6 3 30003"}}};
  player->MissionInfo.SetCurChapter(2);
  player->MissionInfo.SetWaveId(20009);
  std::string open;
  // At wave 20009 both chests of chapter 1 are open to take, and so are those for 20003 and 20006.
  // The chest for 20009 itself isn't, nor is the one of chapter 3.
  for (int id = 1; id <= 6; ++id) open += VornethOutside::MissionBoxRules::CanOpenBox(id) ? '+' : '-';
  EXPECT_EQ(open, "++++--") << "the last one waits for the end of the chapter";
  EXPECT_EQ(VornethOutside::MissionBoxRules::CountOpenableBoxes(), 3) << "a new player's first one is open";
}

TEST(PowerForDiamonds, GetsDearerAndEnds) {
  Player player;
  using namespace VornethOutside::Currency;
  std::string costs;
  for (int bought = 0; bought < 4; ++bought) {
    player->UserInfo.SetBuyPowerCount(bought);
    costs += std::to_string(GetPowerBuyLeft()) + ":" + std::to_string(GetPowerBuyCost()) + " ";
  }
  // Each purchase adds 100 to the price, and after the third one 99999999 stands in for a price.
  EXPECT_EQ(costs, "3:100 2:200 1:300 0:99999999 ");
  // Takes the amount without comparing: 30 - 35 = -5. Callers have to check the power beforehand.
  ConsumeVitality(35);
  EXPECT_EQ(GetPower(), -5) << "whoever asks first doesn't get here";
}

TEST(TheHarvest, GrowsOnAsInTheLastChapterOnceAllAreCleared) {
  Player player{{"OfflineEarnCfg", "chapter time", {"1 3600", "2 1200"}}};
  player->MissionInfo.SetCurChapter(3);
  // Chapter 3 has no row, so the time of the last row, 1200, is used.
  EXPECT_EQ(VornethOutside::OfflineEarn::GetOfflineItemEarningsTime(), 1200);
}
