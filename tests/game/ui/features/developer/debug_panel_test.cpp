// The developers' panel, as a developer uses it.
#include "engine/app/frame.h"
#include "engine/app/window.h"
#include "engine/text/text.h"
#include "engine/ui/controls.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/boss_tracker.h"
#include "game/battle/core/player_state.h"
#include "game/data/game_data_hub.h"
#include "game/data/rules/items.h"
#include "game/data/vek_game.h"
#include "game/tables/entity.h"
#include "tests/game/panels/played.h"
#include "tests/game/ui/battle/battle_played.h"
#include "tests/game/ui/main/open_page.h"

using namespace game;
using VornethOutside::ItemRules::GetCount;

namespace {

constexpr WindowID Tools = WindowID::SettingDebugUIPanel;

// The name is that of the row's object in the list. What comes back is its "Taps" child, which
// holds the buttons and the field.
Object& row(OpenPage& page, const std::string& name) {
  return page.at(Tools, ("Root/Card/List/Rows/" + name + "/Taps").c_str());
}
// Sets the text directly, without a keyboard, so the next tap on a button of the row reads it.
void type(Object& row, const std::string& text) { row.find("Field")->get<Input>()->text = text; }

}  // namespace

TEST(TheDevelopersPanel, GivesWhatItsButtonsSay) {
  withPage("PageBattle", {}, [](OpenPage& page) {
    GameDataUser& player = *VekGame::User();
    // Copies, not references: the checks below compare the record with what it was before the
    // taps.
    const int gold = player.UserInfo.Gold, level = player.UserInfo.Level;
    ASSERT_TRUE(UIManager::Instance().OpenUI(Tools));
    EXPECT_TRUE(GameDataHub::IsPaused());
    pass(5);
    page.tap(*row(page, "Gold").find("+10-K"));
    EXPECT_EQ(player.UserInfo.Gold, gold + 10000);
    page.tap(*row(page, "Level").find("+1"));
    EXPECT_EQ(player.UserInfo.Level, level + 1);
    page.tap(*row(page, "Chapters").find("All"));
    // One past the limit, so that even the last chapter counts as behind the player.
    EXPECT_EQ(player.MissionInfo.GetCurChapter(), player.MissionInfo.MaxChapterLimit + 1);

    Object& things = row(page, "Gear-or-item");
    type(things, "1101");
    page.tap(*things.find("10"));
    EXPECT_EQ(GetCount(1101), 10);
    // Text that is no number must leave the count at the 10 from the tap before.
    type(things, "ten");
    page.tap(*things.find("10"));
    EXPECT_EQ(GetCount(1101), 10) << "it says that this is no number";

    UIManager::Instance().CloseUI(Tools);
    EXPECT_FALSE(GameDataHub::IsPaused());
  });
}

TEST(TheDevelopersPanel, ChangesTheBattleThatItLiesOver) {
  std::string boss;
  // Runs for each enemy that is created, but keeps the name of the first boss only. It writes to
  // the local variable boss, which therefore has to outlive the whole played battle.
  const auto watch = [&](Battle& battle) {
    battle.EnemyCreated += Delegate<int, const EntityStats&>::with({}, [&](int, const EntityStats&) {
      if (boss.empty() && battle.bosses->GetBossHpInfo()) boss = battle.bosses->GetBossHpInfo()->row->Desc;
    });
  };
  // The print gives "On", tell gives the second line, and the 0 is the exit code. Had the hero
  // died of the 99999, or had the choice stopped the game, tell would show it: its line has no ",
  // paused" at the end, and the levels are still 1.
  EXPECT_EQ(playedInBattle("key 9\nwait 0.5\ntap Tabs/Battle\nwait 0.6\n"
                           "tap Nothing-hurts/Taps/Switch\nwait 0.6\nhurt 99999\nprint Nothing-hurts/Taps/Switch/Text\n"
                           "tap No-more-choices/Taps/Switch\nwait 0.6\nchoice\n"
                           "tap A-boss/Taps/Comes\nwait 3\ntell",
                           watch),
            "On\nlevels 1, gold 0\n0\n")
      << "the hero lives, and the player isn't asked what to learn";
  EXPECT_EQ(boss, "Lord Broccoli");
}

TEST(TheFrameDisplay, TellsWhatPicturesTakeAndCostsNothingWhileItIsOff) {
  bool isCounting = true;
  // The closure needs a name that lives as long as the routine runs, since the routine reaches its
  // captures through it after each frame. It notes whether anybody listens to onPictureShown, then
  // reports a picture that took 1/30 of a second, which the display shows as 33.3 ms.
  const auto show = [&]() -> Routine {
    for (;; co_await nextFrame()) {
      isCounting = bool(onPictureShown);
      onPictureShown(1 / 30.f);
    }
  };
  EXPECT_EQ(played("display on\nwait 1\nprint FPSDisplay/Time\ndisplay off\nwait 0.1", [&] { start(show()); }),
            "33.3 ms (30 fps)\n0");
  // Holds the value of the last frame that was played, after "display off", so the display must
  // have stopped listening by then.
  EXPECT_FALSE(isCounting);
}
