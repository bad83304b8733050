// What a battle's report pays, and what it cannot claim.
#include <gtest/gtest.h>

#include "tests/server/peer.h"

using namespace server;

namespace {

std::string report(const std::string& fields) { return "missionCompleteDto { " + fields + " }"; }

// Each test begins as a new player on a server of its own. house is declared before peer because
// peer is built from it.
class Battles : public testing::Test {
 protected:
  House house;
  Peer peer{house};
  Battles() { peer.login(); }

  // Wins the chapters from 1 to last in order, as a closed chapter is refused. It needs a player
  // who has not won any yet, since each win must move the current chapter on by one.
  void winChapters(int last) {
    for (int chapter = 1; chapter <= last; ++chapter) {
      const std::string id = std::to_string(chapter);
      peer.ask<MissionCompleteRequest>(report("battleType: 1 isWin: true chapterId: " + id));
      EXPECT_EQ(int(peer.mission.missionid()), chapter + 1);
    }
  }
};

}  // namespace

// Chapter 1 pays 500 gold, 100 experience, 1 strand. The first level brings 20 diamonds, 200 gold, 10 sparks, 2
// strands.
TEST_F(Battles, PayWhatTheyFoundAndWhatTheChapterGives) {
  // A win pays 500 + 300 found = 800 gold. A defeat pays 250 + 41 = 291, and half of a single
  // strand rounds down to none. Found gold is capped at 10000 over both lists together: 9000 +
  // 1001 count as 10000, and with 250 that makes 10250. Goods beyond the plan are cut or left out
  // and the battle still pays, while a wrong chapter or wave, a negative count or unreadable text
  // refuses the whole report.
  const struct {
    const char *what, *fields, *changes;
  } cases[] = {
      {"won", "isWin: true waveId: 10010 rewards { configId: 2 count: 300 }", "Gold +800, Strands +1, Sparks -5"},
      {"lost: half, and nothing of a single strand", "waveId: 10004 rewards { configId: 2 count: 41 }",
       "Gold +291, Sparks -5"},
      {"drops of its boss", "rewards { configId: 1101 count: 4 } rewards { configId: 3010401 count: 2 }",
       "Gold +250, Sparks -5, Weapon Pattern +4, Glow Darts q1 +2"},
      {"planned drops", "extar: '{\"items\":[[2,90],[1102,3]],\"coinCnt\":3,\"coinCntStart\":20,\"meatCnt\":2}'",
       "Gold +340, Sparks -5, Coat Pattern +3"},
      {"more patterns than the chapter has", "rewards { configId: 1101 count: 5 }",
       "Gold +250, Sparks -5, Weapon Pattern +4"},
      {"more pieces than the chapter has", "rewards { configId: 3010401 count: 3 }",
       "Gold +250, Sparks -5, Glow Darts q1 +2"},
      {"diamonds", "rewards { configId: 1 count: 1 }", "Gold +250, Sparks -5"},
      {"too much gold", "rewards { configId: 2 count: 10001 }", "Gold +10250, Sparks -5"},
      {"too much gold in two parts",
       "rewards { configId: 2 count: 9000 } extar: '{\"items\":[[2,1001]],\"coinCnt\":1}'", "Gold +10250, Sparks -5"},
      {"a wave of another chapter", "waveId: 20001", "refused"},
      {"a chapter that is closed", "chapterId: 2", "refused"},
      {"more planned drops than are left", "extar: '{\"coinCnt\":501}'", "Gold +250, Sparks -5"},
      {"a piece that was not planned", "extar: '{\"items\":[[3010404,1]]}'", "Gold +250, Sparks -5"},
      {"diamonds among planned drops", "extar: '{\"items\":[[1,50]]}'", "Gold +250, Sparks -5"},
      {"a negative count", "extar: '{\"items\":[[2,-5]]}'", "refused"},
      {"words for numbers", "extar: '{\"items\":[[\"2\",5]]}'", "refused"},
      {"no JSON", "extar: '{\"items\":'", "refused"},
      {"an unknown kind of battle", "battleType: 4", "refused"},
  };
  for (const auto& c : cases) {
    // Experience, sparks and planned drops carry over from battle to battle, so each case gets a
    // new house and player.
    House fresh;
    Peer player(fresh);
    player.login();
    // Merging text into a message lets a later value replace an earlier one, so chapterId: 2 or
    // battleType: 4 in a case overrides the 1 given here.
    EXPECT_EQ(player.tell<MissionCompleteRequest>(report("battleType: 1 chapterId: 1 " + std::string(c.fields))),
              c.changes)
        << c.what;
  }
}

TEST_F(Battles, CostFiveSparksWhetherTheirStartArrivedOrNot) {
  EXPECT_EQ(peer.tell<MissionStartRequest>("battleType: 1"), "Sparks -5");
  EXPECT_EQ(peer.tell<MissionCompleteRequest>(report("battleType: 1 chapterId: 1")), "Gold +250");
  // Granted outside tell, so the gifts of the new level stay out of the next comparison. That one
  // shows 5 sparks because the first report has used up the start above.
  peer.own({{Experience, 110}});  // past the next level
  EXPECT_EQ(peer.tell<MissionCompleteRequest>(report("battleType: 1 chapterId: 1")), "Gold +250, Sparks -5");
  while (peer.owned[Sparks]) peer.ask<MissionStartRequest>("battleType: 1");
  EXPECT_EQ(peer.tell<MissionStartRequest>("battleType: 1"), "") << "a chapter starts without sparks too";
  EXPECT_EQ(peer.owned[Sparks], 0);
}

TEST_F(Battles, KeepTheBestOfAChapterUntilItIsWon) {
  peer.ask<MissionCompleteRequest>(
      report("battleType: 1 chapterId: 1 waveId: 10005 survivalSeconds: 120 breakList: [12021, 10021, 7]"));
  // Worse in wave and time, so neither value may replace that of the first report. The two reports
  // name four weapons between them, and two remain.
  peer.ask<MissionCompleteRequest>(
      report("battleType: 1 chapterId: 1 waveId: 10003 survivalSeconds: 70 breakList: 12031"));
  EXPECT_EQ(peer.mission.waveid(), 10005u);
  EXPECT_EQ(peer.mission.survivalseconds(), 120u);
  EXPECT_EQ(peer.mission.breaklist_size(), 2) << "only evolved weapons, each once";
  winChapters(12);
  EXPECT_EQ(peer.mission.missionid(), 13u) << "one past the last, for its gift";
  EXPECT_EQ(peer.mission.waveid(), 0u);
  EXPECT_EQ(peer.tell<MissionCompleteRequest>(report("battleType: 1 chapterId: 13")), "refused");
}

TEST_F(Battles, TakePlannedPiecesOnceAndRefillThemOvernight) {
  // A copy, because later answers replace peer.mission.
  const auto planned = peer.mission.dropequipids();
  ASSERT_EQ(planned.size(), 2);
  const std::string piece = "extar: '{\"items\":[[" + std::to_string(planned[0]) + ",1]]}'";
  const std::string lost = "battleType: 1 chapterId: 1 ";
  peer.ask<MissionCompleteRequest>(report(lost + piece));
  EXPECT_EQ(peer.pieces.size(), 1u);
  EXPECT_EQ(peer.mission.dropequipids_size(), 1);
  peer.ask<DevelopToolsRequest>("params: 'time +86400'");
  peer.login();
  EXPECT_EQ(peer.mission.dropequipids_size(), 2);
  // The piece that was not taken keeps its place in the list, while the list is back at two.
  EXPECT_EQ(peer.mission.dropequipids(1), planned[1]) << "a battle that began yesterday still finds its own";
}

TEST_F(Battles, OpenGiftsAndTrialsInTheirOrder) {
  // Each step counts on the ones before it. Gift 1 opens with wave 10004, gifts 2 and 3 once
  // chapter 1 is won, gift 4 not yet. Trial 101 waits for chapter 1, and trial 102 is accepted
  // after trial 101 is won. Reaching a late wave of a trial does not earn its reward, winning
  // does. A trial's report changes nothing by itself: no sparks, no gold.
  peer.play({
      step<MissionReceiveBoxRequest>("configId: 1", "refused"),
      step<MissionCompleteRequest>("missionCompleteDto { battleType: 1 chapterId: 1 waveId: 10004 }",
                                   "Gold +250, Sparks -5"),
      step<MissionReceiveBoxRequest>("configId: 2", "refused"),
      step<MissionReceiveBoxRequest>("configId: 1", "Diamonds +20, Gold +300, Coat Pattern +2, Padded Jacket q1 +1"),
      step<MissionReceiveBoxRequest>("configId: 1", "refused"),
      step<MissionReceiveBoxRequest>("configId: 2", "refused"),
      step<MissionCompleteRequest>("missionCompleteDto { battleType: 2 chapterId: 101 isWin: true }", "refused"),
      step<MissionCompleteRequest>("missionCompleteDto { battleType: 1 chapterId: 1 isWin: true }",
                                   "Gold +500, Strands +1, Sparks -5"),
      step<MissionReceiveBoxRequest>("configId: 2", "Diamonds +30, Coat Pattern +4, Glow Darts q1 +1"),
      step<MissionReceiveBoxRequest>("configId: 3", "Diamonds +60, Gold +500, Strands +2, Wooden Key +1"),
      step<MissionReceiveBoxRequest>("configId: 4", "refused"),
      step<MissionChallengeRewardRequest>("challengeId: 101", "refused"),
      step<MissionCompleteRequest>("missionCompleteDto { battleType: 2 chapterId: 102 isWin: true }", "refused"),
      step<MissionCompleteRequest>("missionCompleteDto { battleType: 2 chapterId: 101 waveId: 10010 }", ""),
      step<MissionChallengeRewardRequest>("challengeId: 101", "refused"),
      step<MissionCompleteRequest>("missionCompleteDto { battleType: 2 chapterId: 101 isWin: true }", ""),
      step<MissionChallengeRewardRequest>("challengeId: 101", "Diamonds +20, Gold +1000, Strands +2"),
      step<MissionChallengeRewardRequest>("challengeId: 101", "taken before"),
      step<MissionCompleteRequest>("missionCompleteDto { battleType: 2 chapterId: 102 isWin: true }", ""),
  });
}

TEST_F(Battles, SellAnotherBreathByTheirKind) {
  peer.own({{Diamonds, 400}});
  peer.own({{Candle, 4}});
  // An empty start goes on with the same battle; a new start lets the prices begin again. The
  // diamonds run 400 - 80 - 50 - 150 - 50 = 70, too few for the next 80. The candles run 4 - 1 - 2
  // = 1, too few for the 2 of a trial. A trial allows three revivals, and in a chapter the fourth
  // one for an advertisement is refused.
  const struct {
    const char *start, *reborn, *changes;
  } steps[] = {
      {"battleType: 1", "battleType: 1", "Diamonds -80"},
      {"", "battleType: 1 isUseCoin: true", "Second Candle -1"},
      {"battleType: 2", "battleType: 2", "Diamonds -50"},
      {"", "battleType: 2 isUseCoin: true", "Second Candle -2"},
      {"", "battleType: 2", "Diamonds -150"},
      {"", "battleType: 2", "refused"},
      {"battleType: 2", "battleType: 2", "Diamonds -50"},
      {"", "battleType: 2 isUseCoin: true", "too few goods"},
      {"battleType: 1", "battleType: 1", "too few diamonds"},
      {"", "battleType: 1 isAd: true", ""},
      {"", "battleType: 1 isAd: true", ""},
      {"", "battleType: 1 isAd: true", ""},
      {"", "battleType: 1 isAd: true", "refused"},
  };
  for (const auto& step : steps) {
    // Sent with ask, so that the sparks of a start do not show up in the comparison.
    if (*step.start) peer.ask<MissionStartRequest>(step.start);
    EXPECT_EQ(peer.tell<MissionRebornRequest>(step.reborn), step.changes) << step.reborn;
  }
}

TEST_F(Battles, RunForGoldAFewTimesADay) {
  const std::string run = "missionCompleteDto { battleType: 3 isWin: true rewards { configId: 2 count: 2000 } }";
  peer.own({{Diamonds, 90}});
  // One run a day is free and the next costs 50 of the 90 diamonds, so the 40 left do not buy a
  // third. The advertisement pays the run's 2000 gold once more, and only after a run. The last
  // line shows +5 because two runs took the sparks from 30 to 20, the new day filled up 10 and the
  // start took 5.
  peer.play({
      step<MissionDailyPlayAdCoinsRequest>("", "refused"),
      step<MissionStartRequest>("battleType: 3", "Sparks -5"),
      step<MissionCompleteRequest>(run, "Gold +2000"),
      step<MissionDailyPlayAdCoinsRequest>("", "Gold +2000"),
      step<MissionDailyPlayAdCoinsRequest>("", "refused"),
      step<MissionStartRequest>("battleType: 3", "refused"),
      step<MissionCompleteRequest>(run, "refused"),
      step<MissionDailyPlayBuyCountRequest>("dailyConfigId: 1", "Diamonds -50"),
      step<MissionCompleteRequest>(run, "Gold +2000, Sparks -5"),
      step<MissionDailyPlayBuyCountRequest>("dailyConfigId: 1", "too few diamonds"),
      step<DevelopToolsRequest>("params: 'time +86400'", ""),
      step<MissionStartRequest>("battleType: 3", "Sparks +5"),
  });
}
