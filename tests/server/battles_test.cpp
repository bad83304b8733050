// What a battle's report pays, and what it cannot claim.
#include <gtest/gtest.h>

#include "tests/server/peer.h"

using namespace server;

namespace {

std::string report(const std::string& fields) { return "missionCompleteDto { " + fields + " }"; }

class Battles : public testing::Test {
 protected:
  House house;
  Peer peer{house};
  Battles() { peer.login(); }

  void winChapters(int last) {
    for (int chapter = 1; chapter <= last; ++chapter) {
      const std::string id = std::to_string(chapter);
      peer.ask(10405, report("battleType: 1 isWin: true chapterId: " + id));
      EXPECT_EQ(int(peer.mission.missionid()), chapter + 1);
    }
  }
};

}  // namespace

// Chapter 1 pays 500 gold, 100 experience, 1 strand. The first level brings 20 diamonds, 200 gold, 10 sparks, 2
// strands.
TEST_F(Battles, PayWhatTheyFoundAndWhatTheChapterGives) {
  const struct {
    const char *what, *fields, *changes;
  } cases[] = {
      {"won", "isWin: true waveId: 10010 rewards { configId: 2 count: 300 }", "1+20 2+1000 3+3 4+5"},
      {"lost: half, and nothing of a single strand", "waveId: 10004 rewards { configId: 2 count: 41 }", "2+291 4-5"},
      {"left: nothing", "data: 'left' waveId: 10004 killMonsterCnt: 90 rewards { configId: 2 count: 41 }", "4-5"},
      {"drops of its boss", "rewards { configId: 1101 count: 4 } rewards { configId: 3010401 count: 2 }",
       "2+250 4-5 1101+4 3010401+2"},
      {"planned drops", "extar: '{\"items\":[[2,90],[1102,3]],\"coinCnt\":3,\"coinCntStart\":20,\"meatCnt\":2}'",
       "2+340 4-5 1102+3"},
      {"more patterns than the chapter has", "rewards { configId: 1101 count: 5 }", "code 1"},
      {"more pieces than the chapter has", "rewards { configId: 3010401 count: 3 }", "code 1"},
      {"diamonds", "rewards { configId: 1 count: 1 }", "code 1"},
      {"too much gold", "rewards { configId: 2 count: 10001 }", "code 1"},
      {"too much gold in two parts",
       "rewards { configId: 2 count: 9000 } extar: '{\"items\":[[2,1001]],\"coinCnt\":1}'", "code 1"},
      {"a wave of another chapter", "waveId: 20001", "code 1"},
      {"a chapter that is closed", "chapterId: 2", "code 1"},
      {"more planned drops than are left", "extar: '{\"coinCnt\":501}'", "code 1"},
      {"a piece that was not planned", "extar: '{\"items\":[[3010404,1]]}'", "code 1"},
      {"diamonds among planned drops", "extar: '{\"items\":[[1,50]]}'", "code 1"},
      {"a negative count", "extar: '{\"items\":[[2,-5]]}'", "code 1"},
      {"words for numbers", "extar: '{\"items\":[[\"2\",5]]}'", "code 1"},
      {"no JSON", "extar: '{\"items\":'", "code 1"},
      {"an unknown kind of battle", "battleType: 4", "code 1"},
  };
  for (const auto& c : cases) {
    House fresh;
    Peer player(fresh);
    player.login();
    EXPECT_EQ(player.tell(10405, report("battleType: 1 chapterId: 1 " + std::string(c.fields))), c.changes) << c.what;
  }
}

TEST_F(Battles, CostFiveSparksWhetherTheirStartArrivedOrNot) {
  EXPECT_EQ(peer.tell(10403, "battleType: 1"), "4-5");
  EXPECT_EQ(peer.tell(10405, report("battleType: 1 chapterId: 1")), "2+250");
  peer.ask(9003, "itemId: 5 resNum: 60");  // past the next level
  EXPECT_EQ(peer.tell(10405, report("battleType: 1 chapterId: 1")), "2+250 4-5");
  while (peer.owned[Sparks]) peer.ask(10403, "battleType: 1");
  EXPECT_EQ(peer.tell(10403, "battleType: 1"), "") << "a chapter starts without sparks too";
  EXPECT_EQ(peer.owned[Sparks], 0);
}

TEST_F(Battles, KeepTheBestOfAChapterUntilItIsWon) {
  peer.ask(10405, report("battleType: 1 chapterId: 1 waveId: 10005 survivalSeconds: 120 breakList: [12021, 10021, 7]"));
  peer.ask(10405, report("battleType: 1 chapterId: 1 waveId: 10003 survivalSeconds: 70 breakList: 12031"));
  EXPECT_EQ(peer.mission.waveid(), 10005u);
  EXPECT_EQ(peer.mission.survivalseconds(), 120u);
  peer.ask(10405, report("battleType: 1 chapterId: 1 waveId: 10006 survivalSeconds: 150 data: 'left'"));
  EXPECT_EQ(peer.mission.waveid(), 10006u) << "also when he went home";
  EXPECT_EQ(peer.mission.survivalseconds(), 150u);
  EXPECT_EQ(peer.mission.breaklist_size(), 2) << "only evolved weapons, each once";
  winChapters(12);
  EXPECT_EQ(peer.mission.missionid(), 13u) << "one past the last, for its gift";
  EXPECT_EQ(peer.mission.waveid(), 0u);
  EXPECT_EQ(peer.tell(10405, report("battleType: 1 chapterId: 13")), "code 1");
}

TEST_F(Battles, TakePlannedPiecesOnceAndRefillThemOvernight) {
  const auto planned = peer.mission.dropequipids();
  ASSERT_EQ(planned.size(), 2);
  const std::string piece = "extar: '{\"items\":[[" + std::to_string(planned[0]) + ",1]]}'";
  const std::string lost = "battleType: 1 chapterId: 1 ";
  peer.ask(10405, report(lost + piece));
  EXPECT_EQ(peer.pieces.size(), 1u);
  EXPECT_EQ(peer.mission.dropequipids_size(), 1);
  peer.ask(9005, "params: 'time +86400'");
  peer.login();
  EXPECT_EQ(peer.mission.dropequipids_size(), 2);
  EXPECT_EQ(peer.mission.dropequipids(1), planned[1]) << "a battle that began yesterday still finds its own";
}

TEST_F(Battles, OpenGiftsAndTrialsInTheirOrder) {
  const struct {
    int request;
    const char *fields, *changes;
  } steps[] = {
      {10407, "configId: 1", "code 1"},
      {10405, "missionCompleteDto { battleType: 1 chapterId: 1 waveId: 10004 }", "2+250 4-5"},
      {10407, "configId: 2", "code 1"},
      {10407, "configId: 1", "1+20 2+300 1102+2 3020401+1"},
      {10407, "configId: 1", "code 1"},
      {10407, "configId: 2", "code 1"},
      {10405, "missionCompleteDto { battleType: 2 chapterId: 101 isWin: true }", "code 1"},
      {10405, "missionCompleteDto { battleType: 1 chapterId: 1 isWin: true }", "1+20 2+700 3+3 4+5"},
      {10407, "configId: 2", "1+30 1102+4 3010401+1"},
      {10407, "configId: 3", "1+60 2+500 3+2 6+1"},
      {10407, "configId: 4", "code 1"},
      {10411, "challengeId: 101", "code 1"},
      {10405, "missionCompleteDto { battleType: 2 chapterId: 102 isWin: true }", "code 1"},
      {10405, "missionCompleteDto { battleType: 2 chapterId: 101 }", ""},
      {10411, "challengeId: 101", "code 1"},
      {10405, "missionCompleteDto { battleType: 2 chapterId: 101 isWin: true }", ""},
      {10411, "challengeId: 101", "1+20 2+1000 3+2"},
      {10411, "challengeId: 101", "code 114"},
      {10405, "missionCompleteDto { battleType: 2 chapterId: 102 isWin: true }", ""},
  };
  for (const auto& step : steps) {
    EXPECT_EQ(peer.tell(uint16_t(step.request), step.fields), step.changes) << step.request << " " << step.fields;
  }
}

TEST_F(Battles, SellAnotherBreathByTheirKind) {
  peer.ask(9003, "itemId: 1 resNum: 400");
  peer.ask(9003, "itemId: 12 resNum: 4");
  const struct {
    const char *start, *reborn, *changes;
  } steps[] = {
      {"battleType: 1", "battleType: 1", "1-80"},
      {"", "battleType: 1 isUseCoin: true", "12-1"},
      {"battleType: 2", "battleType: 2", "1-50"},
      {"", "battleType: 2 isUseCoin: true", "12-2"},
      {"", "battleType: 2", "1-150"},
      {"", "battleType: 2", "code 1"},
      {"battleType: 2", "battleType: 2", "1-50"},
      {"", "battleType: 2 isUseCoin: true", "code 110"},
      {"battleType: 1", "battleType: 1", "code 108"},
      {"", "battleType: 1 isAd: true", ""},
      {"", "battleType: 1 isAd: true", ""},
      {"", "battleType: 1 isAd: true", ""},
      {"", "battleType: 1 isAd: true", "code 1"},
  };
  for (const auto& step : steps) {
    if (*step.start) peer.ask(10403, step.start);
    EXPECT_EQ(peer.tell(10409, step.reborn), step.changes) << step.reborn;
  }
}

TEST_F(Battles, RunForGoldAFewTimesADay) {
  const std::string run = "missionCompleteDto { battleType: 3 isWin: true rewards { configId: 2 count: 2000 } }";
  peer.ask(9003, "itemId: 1 resNum: 90");
  const struct {
    int request;
    std::string fields, changes;
  } steps[] = {
      {10415, "", "code 1"},
      {10403, "battleType: 3", "4-5"},
      {10405, run, "2+2000"},
      {10415, "", "2+2000"},
      {10415, "", "code 1"},
      {10403, "battleType: 3", "code 1"},
      {10405, run, "code 1"},
      {10413, "dailyConfigId: 1", "1-50"},
      {10405, run, "2+2000 4-5"},
      {10413, "dailyConfigId: 1", "code 108"},
      {9005, "params: 'time +86400'", ""},
      {10403, "battleType: 3", "4+5"},
  };
  for (const auto& step : steps) {
    EXPECT_EQ(peer.tell(uint16_t(step.request), step.fields), step.changes) << step.request << " " << step.fields;
  }
}
