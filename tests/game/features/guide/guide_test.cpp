// How the tutorial goes from step to step. The steps aren't shown here: the game doesn't know their action.
#include "game/data/equipment/equip_manager.h"
#include "game/data/rules/hang_up.h"
#include "game/data/server_clock.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/features/guide/guide_neighbours.h"
#include "game/panels/ui_manager.h"
#include "tests/game/net/client.h"

using namespace game;

namespace {

// Sets up the tutorial with a step table of its own and reduces it to one number: the id of the
// step on show, or 0 for none. Words and finished steps go in through happens() and over(), and
// both answer with shown(). The manager is a singleton, so the destructor has to reset it and put
// back the neighbours, the routines and the online state for the next test.
struct Tutorial {
  Tutorial(std::vector<std::string> steps)
      : player{{"guide",
                "id guideGroup canBreak weight guideTarget guideTrigger guideAction guideComplete guideCondition",
                std::move(steps)}} {
    // The callback holds this, so it must not outlive the fixture. The destructor puts back
    // others, which was copied before this body ran.
    guideNeighbours().track = [this](int group, int subId, std::string_view step) {
      told += Utils::FormatString("{0}:{1} {2}; ", group, subId, step);
    };
    setOnline(false);
    manager.Init(2);
    manager.InitGuideData();
  }
  ~Tutorial() {
    UIManager::Instance().Reset(-1);
    manager.Reset(2);
    guideNeighbours() = others;
    stopAllRoutines();
    setOnline(true);
  }

  int happens(const char* what) {  // returns the step that is shown then
    manager.TriggerCustomString(what);
    return shown();
  }
  int over(int group, int step, bool skip = false) {
    EventManager::Dispatcher().PushEvent(EventType::Guide_GuideOver, group, step, skip);
    return shown();
  }
  int shown() {
    // A frame runs before the look, so that a step which starts with the next frame is counted
    // too.
    gameFrame();
    return manager.IsGuideShowing() ? manager.GetCurGuide()->ID : 0;
  }

  Player player;
  GuideManager& manager = GuideManager::Instance();
  std::string told;  // events for analytics
  const GuideNeighbours others = guideNeighbours();
};

}  // namespace

TEST(TheGuide, LeadsFromStepToStepOnce) {
  // A word after 99: starts a step, 4:11 follows step 11 and 5:1 follows group 1. Step 12 comes
  // after 11 although its row stands first. Row 31 has 99 without a word and isn't expected at any
  // point.
  Tutorial guide({"12 1 0 0 b 4:11 none", "11 1 0 0 a 99:home none", "21 2 0 0 c 5:1 none", "31 3 0 0 d 99 none"});
  EXPECT_EQ(guide.happens("elsewhere"), 0);
  EXPECT_EQ(guide.happens("home"), 11);
  EXPECT_EQ(guide.over(2, 21), 11) << "that is another group";
  EXPECT_EQ(guide.over(1, 11), 12);
  EXPECT_FALSE(guide.manager.IsGuideOver(1));
  EXPECT_EQ(guide.over(1, 12), 21) << "it waited for the other group";
  EXPECT_TRUE(guide.manager.IsGuideOver(1));
  EXPECT_EQ(guide.over(2, 21, true), 0);
  EXPECT_EQ(guide.happens("home"), 0);
  // START is expected once per group, with its first step. In the FINISH_GROUP entries the second
  // number isn't a step id: it is 1 after step 11 and 2 after step 12. The skipped step 21 ends
  // with FINISH_GROUP_CLOSE instead.
  EXPECT_EQ(guide.told,
            "1:11 START; 1:11 FINISH_SINGLE; 1:1 FINISH_GROUP; 1:12 FINISH_SINGLE; 1:2 FINISH_GROUP; "
            "2:21 START; 2:21 FINISH_SINGLE; 2:1 FINISH_GROUP_CLOSE; ");
  guide.manager.InitGuideData();  // the next start
  // Groups that are over stay over when the data is read again.
  EXPECT_EQ(guide.happens("home"), 0);
}

TEST(TheGuide, BreaksOffOnlyWhatMayBeBrokenOff) {
  // The third column decides: with 0 step 11 stays, with 1 it gives way although it isn't over. Of
  // 21 with weight 9 and 22 with weight 5, it is 22 that takes its place.
  const struct {
    const char* first;
    int shown;
  } cases[] = {{"11 1 0 0 a 99:home none", 11}, {"11 1 1 0 a 99:home none", 22}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.first);
    Tutorial guide({c.first, "21 2 0 9 b 99:shop none", "22 3 0 5 b 99:shop none"});
    guide.happens("home");
    EXPECT_EQ(guide.happens("shop"), c.shown) << "of two that could begin, the lighter one does";
  }
}

TEST(TheGuide, GoesOnWithWhatHadToWait) {
  // Step 12 has two ways in, after step 11 or at the word home, and the word done completes it.
  // The second way is what brings it back after it was hung.
  Tutorial guide({"11 1 0 0 a 99:home none", "12 1 0 0 a 4:11|99:home none 999:done", "21 2 0 0 b 5:1 none"});
  guide.happens("home");
  guide.over(1, 11);
  guide.manager.HangGuide(guide.manager.GetCurGuide());  // the object that it points at is gone
  // Step 21 gets its turn although group 1 still has step 12 open.
  EXPECT_EQ(guide.shown(), 21);
  guide.over(2, 21);
  EXPECT_EQ(guide.happens("home"), 12);
  guide.manager.HangGuide(guide.manager.GetCurGuide());
  EXPECT_FALSE(guide.manager.IsGuideOver(1));
  // Step 12 has just been hung, yet the word completes it, and the group with it.
  guide.manager.CompleteSpecialString("done", true);  // the player has found out alone
  EXPECT_TRUE(guide.manager.IsGuideOver(1));
  EXPECT_EQ(guide.happens("home"), 0);
}

TEST(TheGuide, TeachesWhatCanBeDoneAndHasNotBeenDone) {
  // The last column is the condition. Steps 11 and 21 want opposite answers to the same question,
  // 200:2, so a piece of equipment switches from one to the other. Step 11 is lighter but doesn't
  // come first: a failed condition rules a step out, whatever its weight.
  Tutorial guide({"11 1 0 0 a 99:home none 1 200:2:1", "21 2 0 5 b 99:home none 1 200:2:0",
                  "31 3 0 9 c 99:home none 1 200:1:1", "41 4 0 9 d 99:home none 1 200:5:1",
                  "51 5 0 9 e 99:home none 1 200:7:1", "61 6 0 9 f 99:home none 1 200:6:1"});
  auto& trialsWon = VekGame::User()->MissionInfo.ChallengeRecords;
  // This record holds step 61 back until it is cleared at the end. Without it, 61 could turn up
  // where 0 is expected.
  trialsWon[1] = 2;
  // A reference, so that moving the time later on changes the manager's own field.
  int64_t& sown = HangUpManager::Instance().StartTimestamp;
  sown = GameUtils::TimeMgr::FakeServeUTC();
  EXPECT_EQ(guide.happens("home"), 21) << "there is nothing to wear";
  EXPECT_EQ(guide.over(2, 21), 0);
  EquipItemData piece;
  piece.UniqueId = "7";
  piece.EquipId = 3010101;
  EquipManager::Instance().AddNewEquip(piece);
  EXPECT_EQ(guide.happens("home"), 11);
  guide.over(1, 11);
  EXPECT_EQ(guide.happens("home"), 0) << "no talent to learn, and nothing has grown yet";
  sown -= 3 * 60 * 60;
  EXPECT_EQ(guide.happens("home"), 41);
  guide.over(4, 41);
  EXPECT_EQ(guide.happens("home"), 0) << "no key for the first basket";
  VekGame::User()->UserInfo.SetSmallBoxKeyCount(1);
  EXPECT_EQ(guide.happens("home"), 51);
  guide.over(5, 51);
  EXPECT_EQ(guide.happens("home"), 0) << "the player has found the trials";
  trialsWon.clear();
  EXPECT_EQ(guide.happens("home"), 61);
}

TEST(TheGuide, WaitsForStatesThatPagesKeep) {
  constexpr int Lantern = 77;
  Tutorial guide({"11 1 0 0 a 99:home none 1 200:77:1"});
  guide.manager.SetGuideSpecialState(Lantern, 0);
  EXPECT_EQ(guide.happens("home"), 0);
  guide.manager.SetGuideSpecialState(Lantern, 1);
  EXPECT_EQ(guide.happens("home"), 11);
  // A 0 held the step back at the start of the test. Set again just before ForgetPlayer(), it must
  // not do so for the next player.
  guide.manager.SetGuideSpecialState(Lantern, 0);
  guide.manager.ForgetPlayer();
  EXPECT_EQ(guide.happens("home"), 11) << "the next player has no such state";
}

TEST(TheGuide, KnowsOnlyTargetsThatItStillNeeds) {
  Tutorial guide({"11 1 0 0 a 99:home none"});
  Object& button = create("Button");
  // Asking registers the button first, so a call can leave a registration behind. That is why "a"
  // is unregistered before the lookup that has to fail.
  const auto isKnown = [&](const char* name) {
    guide.manager.RegisterGuideTarget(name, &button);
    return guide.manager.GetGuideTarget(name) == &button;
  };
  EXPECT_FALSE(isKnown("b"));
  EXPECT_TRUE(isKnown("a"));
  guide.manager.UnregisterGuideTarget("a");
  EXPECT_FALSE(guide.manager.GetGuideTarget("a"));
  guide.happens("home");
  guide.over(1, 11);
  // Group 1 is over and was the only one to use "a", so the manager isn't expected to take the
  // button, which is destroyed next.
  EXPECT_FALSE(isKnown("a"));
  destroy(button);
}

TEST(TheGuide, GoesWithItsChapterUntilItIsDone) {
  Tutorial guide({"11 1 0 0 a 99:home none 1 5:2"});
  // The condition 5:2 ties group 1 to level 2. Level 3 is free of it from the start, and level 2
  // once the group is over.
  GuideDataModule groups;
  groups.Init();
  EXPECT_TRUE(groups.IsGuideControlLevel(2));
  EXPECT_FALSE(groups.IsGuideControlLevel(3));
  groups.OverGuideGroups({1}, false);
  EXPECT_FALSE(groups.IsGuideControlLevel(2));
}

TEST(TheGuide, RemembersWhatAnyDeviceHasTaught) {
  Client client;
  const auto isTaught = [] { return GuideManager::Instance().IsGuideOver(5); };
  GuideDataModule::KnowAll();  // before the first login
  client.login();
  EXPECT_TRUE(isTaught());
  // Taken before the id is replaced, as the way back to the first account.
  const std::string device = GameUtils::Common::GetDeviceID();
  PlayerPrefsMgr::DebugDeviceId.Set("somebody else");
  client.login();
  EXPECT_FALSE(isTaught());
  // With the local settings gone, what the first account was taught has to come back from the
  // server. The other account in between shows that the answer isn't a leftover in the singleton.
  settings().clear();  // a new device, with the old account
  PlayerPrefsMgr::DebugDeviceId.Set(device);
  client.login();
  EXPECT_TRUE(isTaught());
}
