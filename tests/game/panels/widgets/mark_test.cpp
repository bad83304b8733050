// Menus without mouse and thumb: keys and gamepads get to every button, and press it.
#include "game/panels/widgets/mark.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/app/script.h"
#include "engine/base/log.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll.h"
#include "engine/ui/showing.h"
#include "game/battle/skills/choice_queue.h"
#include "game/data/equipment/equip_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/drop_down_list_ctrl.h"
#include "game/panels/widgets/red_node_ctrl.h"
#include "game/ui/features/rewards/gift_data.h"
#include "game/ui/features/rewards/open_reward_box.h"
#include "tests/game/panels/played.h"
#include "tests/game/ui/battle/battle_played.h"
#include "tests/game/ui/features/guide/lesson.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;

namespace {

size_t buttons;       // on the screen
std::string missing;  // what can't be reached from another button

// Walks from one target to all that arrow keys can lead to. nextTarget answers with a pointer into
// all, or null where nothing lies that way, so its distance from the start of all is the index.
// insert tells whether an index is new, and since none is followed twice, the walk ends even where
// ways lead in a circle.
std::set<size_t> reachedFrom(size_t start, const std::vector<Target>& all) {  // step by step
  std::set<size_t> reached{start};
  for (std::vector<size_t> next{start}; !next.empty();) {
    const Target& from = all[next.back()];
    next.pop_back();
    for (const vec2 way : {vec2(1, 0), vec2(-1, 0), vec2(0, 1), vec2(0, -1)}) {
      const Target* to = nextTarget(all, from, way);
      if (to && reached.insert(size_t(to - all.data())).second) next.push_back(size_t(to - all.data()));
    }
  }
  return reached;
}

// Tries every ordered pair, as a way there doesn't prove a way back. It hands its results over in
// the two variables above and adds to missing, so a caller has to clear that first.
Routine reach() {
  const std::vector<Target> all = targets();
  buttons = all.size();
  for (size_t from = 0; from < all.size(); ++from) {
    const std::set<size_t> reached = reachedFrom(from, all);
    for (size_t to = 0; to < all.size(); ++to) {
      if (!reached.contains(to)) missing += all[from].what->object().name + " > " + all[to].what->object().name + "\n";
    }
  }
  co_return;
}

std::string marked() {  // the name of the button in the frame
  for (const Canvas* canvas : outerCanvases()) {
    if (canvas->object().name != "Mark" || !canvas->object().child(0).active()) continue;
    const vec2 at = canvas->object().child(0).rect()->anchored();
    // An area holds two opposite corners, so half their sum is the centre, which is compared with
    // the place of the frame. The first target within 20 wins. With none there the answer is the
    // same as for a hidden frame.
    for (const Target& one : targets()) {
      constexpr float Moved = 20;  // at the edges of the screen, which the frame doesn't leave
      if (glm::distance(vec2(one.area.x + one.area.z, one.area.y + one.area.w) / 2.f, at) < Moved) {
        return one.what->object().name;
      }
    }
  }
  return "nothing";
}
Routine tellMarked() {
  log(Severity::Plain, marked());
  co_return;
}

// The letters are the names, so tests can find a row by its path and read the way of the mark as a
// string of letters.
std::string rowsTo(char last) {  // of a list, from A on
  std::string rows;
  for (char row = 'A'; row <= last; ++row) {
    rows += std::string("<use name=\"") + row + "\" layout=\"UI/Common/Button/Small\" size=\"400 260\"/>";
  }
  return rows;
}

// Holds the key for 3 frames and lets 20 more go by, so that the mark has moved when marked() is
// asked. Where times matter, one press counts as 23 frames.
void press(int key) {
  feedKey(key, true);
  pass(3);
  feedKey(key, false);
  pass(20);
}

// Drives the mark in tests that feed keys to a canvas or a page instead of running a script.
// OnUpdate comes before LateUpdate, both in the same frame.
struct Ticks : Component {
  void frame(float dt) override {
    Mark::Instance().OnUpdate(dt);
    Mark::Instance().LateUpdate(dt);
  }
};

AT_START(word("reach", reach) && word("marked", tellMarked));

}  // namespace

TEST(TheMark, ReachesEveryButtonOfAScreenFromAnyOther) {
  // leadsThere is a script up to the screen in question. The least number of buttons guards
  // against a script that stops too early: a screen without targets has no missing ways and would
  // pass.
  const struct {
    const char* leadsThere;
    size_t buttons;  // at least
  } cases[] = {{"", 8},
               {"open SettingUIPanel\nwait 1\n", 9},
               {"open LanguageUIPanel\nwait 1\n", 16},
               {"open ReviseNameUIPanel\nwait 1\n", 2},
               {"open MissionSelectUIPanel\nwait 1\n", 1},
               {"battle 1\nuntil InGameBattle\nwait 2\nchoice\nuntil InGameSkillLearn\nwait 1\n", 3},
               {"battle 1\nuntil InGameBattle\nwait 2\nkey pad-start\nwait 1\n", 4},
               {"battle 1\nuntil InGameBattle\nwait 2\nfinish won\nuntil InGameGameOver\nwait 5\n", 2}};
  for (const auto& c : cases) {
    buttons = 0;
    missing.clear();
    played("wait 1\n" + std::string(c.leadsThere) + "reach\n");
    EXPECT_GE(buttons, c.buttons) << c.leadsThere;
    EXPECT_EQ(missing, "") << c.leadsThere;
  }
}

// Counts the targets of the same panel twice, once with another page opened below it. An equal
// number means that nothing of the covered page is among them.
TEST(TheMark, LeavesAloneWhatAPanelCovers) {  // also rows of a list there that lie below the screen
  const auto buttonsAfter = [](const std::string& script) {
    played("wait 1\n" + script + "open SettingUIPanel\nwait 1\nreach\n");
    return buttons;
  };
  EXPECT_EQ(buttonsAfter("push 100019 0\nwait 1\n"), buttonsAfter(""));
}

TEST(TheMark, ComesWithTheFirstKeyAndPressesLikeAThumb) {
  // The first key only brings the mark, so a lone enter takes no card and the battle stays paused
  // at the choice. With two lefts, one to show the mark and one to move it, enter takes a card:
  // the levels go to 2 and the pause is over.
  const struct {
    const char *keys, *battle;
  } cases[] = {{"key enter\nwait 1\n", "levels 1, gold 0, paused\n0\n"},
               {"key left\nwait 0.1\nkey left\nwait 0.1\nkey enter\nwait 1\n", "levels 2, gold 0\n0\n"}};
  for (const auto& c : cases) {
    EXPECT_EQ(playedInBattle("until InGameSkillLearn 5\nwait 0.5\n" + std::string(c.keys) + "tell\n",
                             [](Battle& battle) { battle.choices->QueueLevelUpChoice(); }),
              c.battle)
        << c.keys;
  }
}

// The panel that the key p opens gives the mark a place on Meter. Back closes it, and with no
// panel left above the battle the frame goes too.
TEST(TheMark, LeavesABattleWithTheLastPanelAboveIt) {
  EXPECT_EQ(playedInBattle("key p\nwait 1\nkey right\nwait 0.2\nmarked\nkey back\nmarked\n"), "Meter\nnothing\n0\n");
}

TEST(TheMark, BeginsOnWhatAPageOffersAndReturnsThere) {
  // does runs after one arrow key, which only shows the mark, and is followed by the word marked.
  // marks is the whole output, so what is printed on the way comes first.
  const struct {
    const char *does, *marks;
  } cases[] = {{"", "Start\n0"},
               {"key up\nwait 0.2\nkey up\nwait 0.2\nkey up\nwait 0.2\nmarked\nopen DailyMissionPanel\nwait 1\n",
                "Power\nClose\n0"},
               {"key up\nwait 0.2\nkey up\nwait 0.2\nkey up\nwait 0.2\nkey enter\nwait 1\n", "Watch\n0"},  // not "Buy"
               {"open SettingUIPanel\nwait 1\nkey up\nwait 0.2\nclose SettingUIPanel\nwait 1\n", "Start\n0"},
               {"key up\nwait 0.2\nkey down\nwait 0.2\n", "Start\n0"},
               {"open MissionSelectUIPanel\nwait 1\nkey right\nwait 1\nprint Head/Title/Text\nkey left\nwait 1\n",
                "2. Pumpkin Patch\nSelect\n0"},
               {"push 100019 4\nwait 1\nkey enter\nwait 1\n", "Learn\n0"},
               {"open ScoreUIPanel\nwait 1\n", "Heart3\n0"},                      // "OK" is disabled
               {"open SettingUIPanel\nwait 1\nkey enter\nwait 1\n", "Start\n0"},  // the music still plays
               {"open SettingUIPanel\nwait 1\nkey down\nwait 0.2\nkey up\nwait 0.2\n", "Head\n0"},  // not "Close"
               {"open LanguageUIPanel\nwait 1\n", "English\n0"},                                    // the chosen one
               {"open ExpLevelUpUIPanel\nwait 0.8\nkey enter\nmarked\nwait 1\n", "nothing\nButton\n0"},
               {"push 100019 1\nwait 1\n", "Button\n0"}};  // that merges
  for (const auto& c : cases) {
    EXPECT_EQ(played("wait 1\nkey up\nwait 0.2\n" + std::string(c.does) + "marked\n"), c.marks) << c.does;
  }
}

TEST(TheMark, StandsAroundAllThatCanBeTouchedButNotAroundTheScreen) {
  withFinger([](Object& canvas, Finger&) {
    lay("<node name=\"Opening\" at=\"fill\" size=\"0 0\" scale=\"0.5\">"
        "<node name=\"Beside\" at=\"fill\" size=\"0 0\"><ButtonCtrl/><area/></node>"
        "<node name=\"Icon\" size=\"100 100\"><ButtonCtrl/><area/>"
        "<node name=\"Name\" pos=\"0 -80\" size=\"140 60\"><area/></node></node></node>",
        canvas);
    pass(2);
    // The parent has half its size, like a panel that is still opening. Beside fills it and is
    // left out as a background, although at this scale it covers only half of the screen's width
    // and height.
    const std::vector<Target> all = targets();
    ASSERT_EQ(all.size(), 1);
    EXPECT_EQ(all[0].what->object().name, "Icon");
    // Icon reaches 50 to each side and Name 70, which gives a width of 140. In height Icon goes
    // from 50 to -50 and Name from -50 to -110, which gives 160. At half scale that is 70 by 80.
    EXPECT_NEAR(all[0].area.z - all[0].area.x, 70, 0.1f);
    EXPECT_NEAR(all[0].area.w - all[0].area.y, 80, 0.1f);
  });
}

TEST(TheMark, StandsOnWhatALessonPointsAt) {
  withFinger([](Object& canvas, Finger&) {
    Lesson lesson(canvas, "guideComplete", "1");
    lesson.begin();
    canvas.add<Ticks>();
    for (int presses = 0; presses < 2; ++presses) {  // the first press only shows the mark
      feedKey(keys::Enter, true);
      pass(20);
      feedKey(keys::Enter, false);
      pass(20);
    }
    EXPECT_EQ(lesson.told, "CLICK FINISH_SINGLE FINISH_GROUP ");
  });
}

TEST(TheMark, HidesWithItsButtonUntilAnArrowKey) {
  withFinger([](Object& canvas, Finger&) {
    const auto button = [](const std::string& name, const std::string& place) {
      return "<use name=\"" + name + "\" layout=\"UI/Common/Button/Small\" pos=\"" + place + "\"/>";
    };
    Object& page = lay("<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage/>" + button("First", "0 0") +
                           button("Near", "0 300") + button("Last", "0 600") + "</node>",
                       canvas);
    lay(button("Tab", "0 780"), canvas);
    canvas.add<Ticks>();
    // A pointer that moves puts the mark away, so the first arrow below only shows it, on First.
    // The next two move it to Near and Last.
    feedPointer({PointerEvent::Kind::Move, 0, Middle});
    pass(2);
    for (const char* marks : {"First", "Near", "Last"}) {
      press(keys::Up);
      EXPECT_EQ(marked(), marks);
    }
    for (const bool isThere : {false, true, false}) {
      page.find("Last")->setActive(isThere);
      pass(20);
      EXPECT_EQ(marked(), isThere ? "Last" : "nothing");
    }
    // Last stood at 600. The tab at 780 is 180 away from there and Near 300, but Near belongs to
    // the page.
    press(keys::Up);
    EXPECT_EQ(marked(), "Near") << "not the tab, which is nearer";
    page.find("Last")->setActive(true);
    press(keys::Up);
    // Once the page scrolls, the place counts and not the object: First now lies at 600, where
    // Last was marked, and takes over the mark.
    page.add<Scroll>();
    page.find("Last")->rect()->setAnchoredY(0);
    page.find("First")->rect()->setAnchoredY(600);
    pass(20);
    EXPECT_EQ(marked(), "First") << "a list that is filled anew uses its cells for other rows";
  });
}

TEST(TheMark, ReturnsToTheHeaderOfAMenuThatHasClosed) {
  for (const int key : {keys::Enter, keys::Back}) {  // chooses an entry, or closes the menu without
    withFinger([&](Object& canvas, Finger&) {
      Object& page =
          lay("<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage/><use name=\"Menu\" "
              "layout=\"UI/Common/DropDown\"/></node>",
              canvas);
      auto& menu = *page.find("Menu")->get<DropDownListCtrl>();
      Object& frame = *page.find("Menu/Frame");
      std::vector<Ref<ButtonCtrl>> entries;
      for (int i = 0; i < 3; ++i) {
        Object& entry = copy(*frame.find("Item"), &frame);
        entry.setActive(true);
        entries.push_back(entry.get<ButtonCtrl>());
      }
      menu.Init(entries);
      canvas.add<Ticks>();
      // The first enter shows the mark and the second opens the menu from its header. The arrows
      // then go down into the entries.
      for (const int first : {keys::Enter, keys::Enter, keys::Down, keys::Down}) press(first);
      EXPECT_EQ(marked(), "Item");
      press(key);
      // There is no panel to answer the back key, so the test closes the menu in its place.
      if (key == keys::Back) menu.Open(false);  // as its panel does
      pass(20);
      EXPECT_FALSE(menu.IsOpen());
      EXPECT_EQ(marked(), "Head");
    });
  }
}

TEST(TheMark, ClosesAPageOnWhichNothingIsLeft) {  // such as the post after the last letter
  for (const bool isLast : {false, true}) {
    withFinger([&](Object& canvas, Finger&) {
      Object& page =
          lay("<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage/><use name=\"Letter\" "
              "layout=\"UI/Common/Button/Yellow\"/><use name=\"Next\" layout=\"UI/Common/Button/Small\" pos=\"0 300\"/>"
              "<use name=\"Close\" layout=\"UI/Common/Button/Close\" pos=\"400 600\"/></node>",
              canvas);
      // While Next is still there, the mark vanishes with the letter instead of jumping to another
      // button. When Close alone is left it goes there, and another enter can close the page.
      page.find("Next")->setActive(!isLast);
      canvas.add<Ticks>();
      press(keys::Enter);
      EXPECT_EQ(marked(), "Letter");
      press(keys::Enter);
      destroy(*page.find("Letter"));
      pass(20);
      EXPECT_EQ(marked(), isLast ? "Close" : "nothing");
    });
  }
}

TEST(TheMark, BeginsOnNothingThatIsSwitchedOff) {  // such as the harvest's button, an hour long
  withFinger([](Object& canvas, Finger&) {
    Object& page =
        lay("<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage/><use name=\"Get\" "
            "layout=\"UI/Common/Button/Green\"/>"
            "<use name=\"Beside\" layout=\"UI/Common/Button/Small\" pos=\"0 400\"/></node>",
            canvas);
    canvas.add<Ticks>();
    feedPointer({PointerEvent::Kind::Move, 0, Middle});
    pass(2);
    press(keys::Enter);  // this only shows the mark
    EXPECT_EQ(marked(), "Get");
    // The button can still be seen but takes no clicks, so the mark moves on without any key.
    page.find("Get")->get<ButtonCtrl>()->SetEnable(false);
    pass(20);
    EXPECT_EQ(marked(), "Beside");
  });
}

TEST(TheMark, StaysOnWhatIsCoveredForAMoment) {  // such as a card, while its panel closes
  withFinger([](Object& canvas, Finger&) {
    Object& page = lay(
        "<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage/><use name=\"Piece\" "
        "layout=\"UI/Common/Button/Small\"/><node name=\"Cover\" at=\"fill\" size=\"0 0\" active=\"no\"><area/></node>"
        "<use name=\"Close\" layout=\"UI/Common/Button/Small\" pos=\"0 600\"/></node>",
        canvas);
    int closed = 0;
    page.find("Close")->get<ButtonCtrl>()->onClick = Delegate<>::with({}, [&] { ++closed; });
    canvas.add<Ticks>();
    press(keys::Enter);  // this only shows the mark
    press(keys::Enter);
    // The two presses take 46 frames, and for that long the mark keeps its place under the cover:
    // the arrow moves it nowhere, and enter doesn't reach Close.
    page.find("Cover")->setActive(true);
    for (const int key : {keys::Up, keys::Enter}) press(key);
    page.find("Cover")->setActive(false);
    pass(2);
    EXPECT_EQ(marked(), "Piece");
    EXPECT_EQ(closed, 0);
    // After 60 frames under the cover Piece is given up, and the arrow goes on to Close, which
    // comes after Cover in the layout and so lies in front of it.
    page.find("Cover")->setActive(true);
    pass(60);
    press(keys::Up);
    EXPECT_EQ(marked(), "Close") << "otherwise keys could get stuck";
  });
}

TEST(TheMark, GoesOnWithItsPageAlsoWhenTheMarkedThingIsGone) {
  withFinger([](Object& canvas, Finger&) {
    Object& page = lay(
        "<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage First=\"Piece\"/>"
        "<use name=\"Piece\" layout=\"UI/Common/Button/Small\"/><use name=\"Beside\" layout=\"UI/Common/Button/Small\" "
        "pos=\"0 200\"/><use name=\"Next\" layout=\"UI/Common/Button/Small\" pos=\"0 600\"/></node>",
        canvas);
    canvas.add<Ticks>();
    for (int presses = 0; presses < 2; ++presses) press(keys::Enter);  // the first press only shows the mark
    EXPECT_EQ(marked(), "Piece");
    destroy(*page.find("Piece"));
    pass(20);
    // The new first button is named 20 frames after the old one went, and the mark still follows
    // it, though Beside is nearer to where Piece was: 200 against 600.
    page.get<MarkedPage>()->First = page.find("Next");
    pass(20);
    EXPECT_EQ(marked(), "Next");
  });
}

TEST(TheMark, StandsOnAPurchaseForDiamondsOnlyIfItWasMovedThere) {
  for (const bool isFreeAtFirst : {false, true}) {
    withFinger([&](Object& canvas, Finger&) {
      Object& page = lay(
          "<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage/>"
          "<use name=\"Close\" layout=\"UI/Common/Button/Close\" pos=\"400 300\"/>"
          "<use name=\"Details\" layout=\"UI/Common/Button/Small\" pos=\"0 300\"/>"
          "<use name=\"Buy\" layout=\"UI/Common/Button/Yellow\"/><use name=\"Price\" layout=\"UI/Common/PricePill\">"
          "<set path=\"Gold/Image\"><image sprite=\"uicommon/Currency_Diamond\"/></set></use></node>",
          canvas);
      // Without its price the purchase looks free, so the mark begins on Buy, but it leaves for
      // Close once the price in diamonds has appeared. With the price there from the start it
      // begins on Close. In both cases the left arrow can still put it on Buy.
      page.find("Price")->setActive(!isFreeAtFirst);
      canvas.add<Ticks>();
      std::string way;
      for (const int key : {keys::Enter, keys::Enter, keys::Left}) {
        press(key);
        way += marked() + " ";
        page.find("Price")->setActive(true);
        pass(20);
      }
      EXPECT_EQ(way, isFreeAtFirst ? "Buy Close Buy " : "Close Close Buy ");

      // A page above takes the mark away from Buy. When that page has gone the mark doesn't return
      // by itself, although an arrow had put it there before.
      Object& parcel =
          lay("<node name=\"Parcel\" at=\"fill\" size=\"0 0\"><MarkedPage/>"
              "<use name=\"Thanks\" layout=\"UI/Common/Button/Small\" pos=\"0 -300\"/></node>",
              canvas);
      pass(20);
      EXPECT_EQ(marked(), "Thanks");
      destroy(parcel);
      pass(20);
      EXPECT_EQ(marked(), "nothing") << "each purchase is a decision of its own";
    });
  }
}

TEST(TheMark, IgnoresAPressThatWasMeantForThePageBefore) {  // longer if it would begin a battle
  for (const bool costsSparks : {false, true}) {
    withFinger([&](Object& canvas, Finger&) {
      canvas.add<Ticks>();
      // Brings out the mark before the page exists. Otherwise the first press on the page might
      // only show the mark, and a missing click would prove nothing.
      for (int presses = 0; presses < 2; ++presses) press(keys::Enter);
      int clicks = 0;
      Object& page =
          lay("<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage/><use name=\"Start\" "
              "layout=\"UI/Common/Button/Yellow\"/><node name=\"Price\"><image "
              "sprite=\"uicommon/Currency_Power\"/></node></node>",
              canvas);
      page.find("Price")->setActive(costsSparks);
      page.below<ButtonCtrl>()->onClick = Delegate<>::with(&canvas, [&] { ++clicks; });
      // Counted from the opening, lay takes 2 frames and this 3, so the presses come after 5, 28
      // and 71 frames. The first is ignored on both pages, the second only on the one that costs
      // sparks, and the third clicks on both.
      pass(3);
      press(keys::Enter);
      EXPECT_EQ(clicks, 0);
      EXPECT_EQ(marked(), "Start");
      press(keys::Enter);
      EXPECT_EQ(clicks, costsSparks ? 0 : 1);
      pass(20);
      press(keys::Enter);
      EXPECT_EQ(clicks, costsSparks ? 1 : 2);
    });
  }
}

TEST(TheMark, UpgradesTheGearButPutsOnNothingWorse) {
  static constexpr int Brolly = 3010104, PlainBrolly = 3010101, Patterns = 1101;
  withPage("PageEquip", {{Brolly, 1}, {PlainBrolly, 1}, {Gold, 5000}, {Patterns, 5}}, [](OpenPage& page) {
    page.page->object().add<Ticks>();
    const auto pressOften = [&] {
      for (int presses = 0; presses < 8; ++presses) {
        press(keys::Enter);
        page.client.settle();
        pass(60);
      }
    };
    const auto worn = [] { return EquipManager::Instance().TryGetWornEquip(0); };
    // Enter alone puts on the better of the two pieces and goes on to raise its level.
    pressOften();
    ASSERT_TRUE(worn());
    EXPECT_EQ(worn()->EquipId, Brolly);
    EXPECT_GT(worn()->Level, 1);
    UIManager::Instance().CloseUI(WindowID::EquipInfoUIPanel);
    const auto& all = EquipManager::Instance().all();
    open(page, WindowID::EquipInfoUIPanel, *std::ranges::find(all, PlainBrolly, &EquipItemData::EquipId));
    pressOften();
    EXPECT_EQ(worn()->EquipId, Brolly);
  });
}

TEST(TheMark, TakesAnHeirloomOnlyAfterAnArrowKey) {
  withPage("PageEquip", {}, [](OpenPage& page) {
    page.page->object().add<Ticks>();
    int taken = -1;
    open(page, WindowID::SelectGiftPanel, SelectGiftData{.GiftId = 2101, .OnSelect = [&](int one) { taken = one; }});
    const auto pressSlowly = [](int key) {
      press(key);
      pass(60);
    };
    for (int presses = 0; presses < 6; ++presses) pressSlowly(keys::Enter);  // opens and closes its page
    EXPECT_EQ(taken, -1);
    for (const int key : {keys::Down, keys::Enter}) pressSlowly(key);
    EXPECT_EQ(taken, 0);
  });
}

TEST(TheMark, ClosesAParcelWhoseRestWasSkipped) {
  withPage("PageShop", {}, [](OpenPage& page) {
    page.page->object().add<Ticks>();
    press(keys::Enter);  // this only shows the mark
    open(page, WindowID::OpenRewardBoxPanel, OpenBoxData{.Rewards = {{3010104, 1}, {3010101, 1}}});
    pass(180);
    // The number of steps has a limit, so that the test fails at the check below instead of
    // running on when Skip can't be reached.
    for (int steps = 0; steps < 5 && marked() != "Skip"; ++steps) press(keys::Up);
    EXPECT_EQ(marked(), "Skip");
    // This enter skips what is left of the parcel, and the one two seconds later closes it.
    press(keys::Enter);
    pass(120);
    press(keys::Enter);
    pass(60);
    EXPECT_FALSE(UIManager::Instance().TryGetUI(WindowID::OpenRewardBoxPanel));
  });
}

TEST(TheMark, BuysForGoldOnlyAfterAnArrowKey) {  // the first press only opens the question
  withPage("PageShop", {}, [](OpenPage& page) {
    page.page->object().add<Ticks>();
    press(keys::Enter);  // this only shows the mark
    int bought = 0;
    const auto buy = [&] { ++bought; };
    const std::pair<WindowID, PanelData> questions[] = {
        {WindowID::PopCommon,
         PopCommonData{.Item = DropItemData{3, 1}, .Cost = 5, .CostCurrency = CurrencyType::Gold, .OnOk = buy}},
        {WindowID::ShopEquipDetailPanel,
         ShopEquipDetailArgs{3010104, ShopEquipDetailMode::BuyEquip, {}, buy, CurrencyType::Gold, 5}}};
    for (const auto& [window, question] : questions) {
      bought = 0;
      // Enter alone closes the question without buying. After the arrow down, enter buys once and
      // closes the question as well. The check at the top of the loop sees the result of the first
      // way, the one behind the loop that of the second.
      for (const std::vector<int>& way : {std::vector{keys::Enter}, std::vector{keys::Down, keys::Enter}}) {
        EXPECT_EQ(bought, 0);
        open(page, window, question);
        for (const int key : way) {
          press(key);
          pass(60);
        }
        EXPECT_FALSE(isOpen(window));
      }
      EXPECT_EQ(bought, 1);
    }
  });
}

TEST(TheMark, EndsAnAdvertOnlyIfItWasMovedThere) {
  withFinger([](Object& canvas, Finger&) {
    lay("<node name=\"Advert\" at=\"fill\" size=\"0 0\"><OnPurpose/>"
        "<use name=\"Close\" layout=\"UI/Common/Button/Close\"/></node>",
        canvas);
    canvas.add<Ticks>();
    std::string way;
    // Enter brings no mark here, not even at the second press, so it can't end the advert by
    // accident. The arrow key shows the mark on Close at once.
    for (const int key : {keys::Enter, keys::Enter, keys::Left}) {
      press(key);
      way += marked() + " ";
    }
    EXPECT_EQ(way, "nothing nothing Close ");
  });
}

TEST(TheMark, StopsAtTheEndOfARow) {  // though a button far below lies a little further to the right
  withFinger([](Object& canvas, Finger&) {
    lay("<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage/>"
        "<use name=\"Left\" layout=\"UI/Common/Button/Small\" pos=\"-220 0\"/>"
        "<use name=\"Right\" layout=\"UI/Common/Button/Yellow\" pos=\"220 0\"/>"
        "<use name=\"Below\" layout=\"UI/Common/Button/Small\" pos=\"300 -300\"/></node>",
        canvas);
    canvas.add<Ticks>();
    std::string way;
    // Enter shows the mark on Right. The arrow to the right then finds nothing: Below is 80
    // further right, but 300 lower, and so isn't in the row. Up from Below leads back to Right,
    // and from there the way goes on to Left.
    for (const int key : {keys::Enter, keys::Right, keys::Down, keys::Up, keys::Left}) {
      press(key);
      way += marked() + " ";
    }
    EXPECT_EQ(way, "Right Right Below Right Left ");
  });
}

TEST(TheMark, GoesWhereTheArrowPointsAndBack) {
  withFinger([](Object& canvas, Finger&) {
    const auto button = [](const char* name, const char* pos, const char* size) {
      return fmt::format("<use name=\"{}\" layout=\"UI/Common/Button/Small\" pos=\"{}\" size=\"{}\"/>", name, pos,
                         size);
    };
    lay("<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage First=\"Start\"/>" +
            button("Picture", "0 240", "740 740") + button("Start", "0 -570", "520 200") +
            button("Packs", "-458 530", "148 164") + button("Harvest", "-420 -280", "148 200") +
            button("Tasks", "458 530", "148 164") + button("Bag", "458 345", "148 164") +
            button("Fold", "458 -70", "150 90") + button("Gifts", "404 -385", "260 290") + "</node>",
        canvas);
    canvas.add<Ticks>();
    const auto way = [](std::initializer_list<int> arrows) {
      std::string names;
      for (const int key : arrows) press(key), names += marked() + " ";
      return names;
    };
    using namespace keys;
    // Up from Start leads to Picture, whose centre is straight above. Fold and Gifts begin lower,
    // but stand to the side, at 458 and 404.
    EXPECT_EQ(way({Enter, Up, Down}), "Start Picture Start ") << "not to the fold or the gifts beside";
    // Bag at 345 is closer in height to Picture's centre at 240 than Tasks at 530, yet the column
    // is entered at its top. Later the right arrow leads to Bag, because the mark came from there.
    EXPECT_EQ(way({Up, Right, Down, Left, Right}), "Picture Tasks Bag Picture Bag ") << "the column's top, then back";
    EXPECT_EQ(way({Left, Left, Down, Up}), "Picture Packs Harvest Packs ");
  });
}

TEST(TheMark, LeavesTheBadgeOfItsButtonInFront) {
  withFinger([](Object& canvas, Finger&) {
    const std::string badge = "<use name=\"Red\" layout=\"UI/Common/RedNode\" pos=\"80 60\"/>";
    lay("<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage/><node name=\"Here\" size=\"200 150\">"
        "<use name=\"First\" layout=\"UI/Common/Button/Yellow\" size=\"200 150\"/>" +
            badge + "</node><node name=\"There\" pos=\"0 400\" size=\"200 150\">" +
            "<use name=\"Other\" layout=\"UI/Common/Button/Small\" size=\"200 150\"/>" + badge + "</node></node>",
        canvas);
    for (RedNodeCtrl* red : canvas.allBelow<RedNodeCtrl>()) red->SetValue(1);
    canvas.add<Ticks>();
    const auto inFront = [] {  // the badge in front of the frame
      std::string names;
      // The items come in the order in which they are drawn. The names are cleared at the frame,
      // so what is left at the end lies in front of it. Both badges are called Red, so the name of
      // their parent tells them apart.
      for (const Showing::Item& item : showing().items) {
        const Object& object = item.component->object();
        if (object.name == "Mark") names.clear();
        if (object.get<RedNodeOneCtrl>()) names += object.above<RedNodeCtrl>()->object().parent()->name;
      }
      return names;
    };
    press(keys::Enter);
    EXPECT_EQ(inFront(), "Here");
    press(keys::Up);
    EXPECT_EQ(inFront(), "There");
  });
}

TEST(TheMark, StaysInTheRowOfAList) {  // though a tab that covers the row's lower edge is nearer
  withFinger([](Object& canvas, Finger&) {
    lay("<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage/><scroll content=\"Content\"/><area/>"
        "<node name=\"Content\" at=\"top\" size=\"1080 2400\">"
        "<use name=\"Left\" layout=\"UI/Common/Button/Yellow\" at=\"top\" pos=\"-340 -1460\" size=\"316 400\"/>"
        "<use name=\"Right\" layout=\"UI/Common/Button/Small\" at=\"top\" pos=\"0 -1460\" size=\"316 400\"/>"
        "</node></node>",
        canvas);
    // The tab's centre is 75 to the right of Left's, as -340 + 75 = -265, while Right's is 340
    // away. The mark keeps to the row all the same.
    lay("<use name=\"Tab\" layout=\"UI/Common/Button/Small\" at=\"bottom\" pos=\"-265 0\" size=\"225 204\"/>", canvas);
    canvas.add<Ticks>();
    press(keys::Enter);
    EXPECT_EQ(marked(), "Left");
    press(keys::Right);
    EXPECT_EQ(marked(), "Right");
  });
}

TEST(TheMark, BeginsAnewOnAPageThatOpensAgain) {  // such as the choice at the next level
  withFinger([](Object& canvas, Finger&) {
    Object& page =
        lay("<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage/><use name=\"Middle\" "
            "layout=\"UI/Common/Button/Small\"/><use name=\"Right\" layout=\"UI/Common/Button/Small\" pos=\"300 "
            "0\"/></node>",
            canvas);
    canvas.add<Ticks>();
    press(keys::Enter);
    press(keys::Right);
    EXPECT_EQ(marked(), "Right");
    // Hidden for a while and shown again, the page counts as new: the mark begins on Middle and
    // forgets that it stood on Right.
    page.setActive(false);
    pass(20);
    page.setActive(true);
    pass(20);
    EXPECT_EQ(marked(), "Middle");
  });
}

TEST(TheMark, FindsItsRowAgainAfterAPanelAboveItsListHasScrolledIt) {  // as the card of a talent does
  withFinger([](Object& canvas, Finger&) {
    Object& page =
        lay("<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage First=\"List/Content/C\"/><node name=\"List\" "
            "at=\"fill\" size=\"0 0\"><scroll content=\"Content\"/><area/><node name=\"Content\" at=\"top\" "
            "size=\"400 1920\"><column/><fit height=\"yes\"/>" +
                rowsTo('K') + "</node></node></node>",
            canvas);
    canvas.add<Ticks>();
    for (int presses = 0; presses < 2; ++presses) press(keys::Enter);
    EXPECT_EQ(marked(), "C");
    Object& card =
        lay("<node name=\"Card\" at=\"fill\" size=\"0 0\"><MarkedPage/><area/><use name=\"Learn\" "
            "layout=\"UI/Common/Button/Green\"/></node>",
            canvas);
    pass(20);
    EXPECT_EQ(marked(), "Learn");
    Rect& content = *page.find("List/Content")->rect();
    // The list moves by 300, more than the 260 of a row, so C no longer lies where it was marked.
    // The mark has to find the row itself and not its old place.
    content.setAnchoredY(content.anchored().y + 300);
    pass(20);
    destroy(card);
    pass(20);
    EXPECT_EQ(marked(), "C");
  });
}

TEST(TheMark, BringsTheRowsOfAListFromBelowTheTabs) {
  withFinger([](Object& canvas, Finger&) {
    lay("<node name=\"Page\" at=\"fill\" size=\"0 0\"><MarkedPage First=\"List\"/><node name=\"List\" at=\"fill\" "
        "size=\"0 0\">"
        "<scroll content=\"Content\"/><area/><node name=\"Content\" at=\"top\" size=\"400 1920\">"
        "<column padding=\"0 0 0 300\"/><fit height=\"yes\"/>" +
            rowsTo('H') + "</node></node></node>",
        canvas);
    // The tab covers the lowest 280 of the screen. The list has 300 of padding, so even its last
    // row can be brought above it.
    lay("<use name=\"Tab\" layout=\"UI/Common/Button/Small\" at=\"bottom\" size=\"1080 280\"/>", canvas);
    canvas.add<Ticks>();
    feedPointer({PointerEvent::Kind::Move, 0, Middle});
    pass(2);
    std::string way;
    for (int presses = 0; presses < 9; ++presses) {
      feedKey(keys::Down, true);
      pass(3);
      feedKey(keys::Down, false);
      pass(150);  // until it stands still
      way += marked() + " ";
      const Object* row = canvas.find("Page/List/Content/" + marked());
      // The lower edge of a marked row has to clear the tab's 280, with a tolerance of 10. The tab
      // itself isn't found under the list's path, so for it there is no row to check.
      EXPECT_TRUE(!row || row->rect()->corners()[0].y >= 270) << marked();
    }
    EXPECT_EQ(way, "A B C D E F G H Tab ");
  });
}

TEST(TheMark, ReachesRowsBelowTheScreenOneByOne) {  // also one whose upper edge is still to be seen
  withFinger([](Object& canvas, Finger&) {
    Object& panel =
        lay("<node name=\"Panel\" at=\"fill\" size=\"0 0\"><MarkedPage First=\"List/Content/J\"/>"
            "<node name=\"List\" at=\"fill\" size=\"0 0\"><scroll content=\"Content\"/><area/>"
            "<node name=\"Content\" at=\"top\" size=\"400 1920\"><column/><fit height=\"yes\"/>" +
                rowsTo('K') + "</node></node></node>",
            canvas);
    panel.add<UIBase>();
    canvas.add<Ticks>();
    std::string way;
    const auto go = [&](int key, int times) {
      while (times-- > 0) {
        press(key);
        pass(150);  // until the list stands still
        way += marked() + " ";
      }
    };
    // Rows are 260 high, so in the list as it first stands J begins at 9 * 260 = 2340, below the
    // 1920 of the screen, and has to be brought up when the mark appears. H lies from 1820 to
    // 2080, with its upper 100 still to be seen.
    go(keys::Enter, 1);
    go(keys::Up, 9);
    go(keys::Down, 10);
    EXPECT_EQ(way, "J I H G F E D C B A B C D E F G H I J K ");
  });
}
