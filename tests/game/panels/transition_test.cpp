// The screen transition: what happens when, also while the game is paused.
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_screen_util.h"
#include "tests/game/panels/played.h"

using namespace game;

TEST(TheTransition, CoversThenActsThenUncoversInRealTime) {
  std::string told;
  // The clock starts when tell is called, which is when the transition is asked for. "shown85"
  // therefore means 0.85 seconds later.
  const auto tell = [&](const char* what) {
    return [&told, what, start = now().realTime] {
      told += what + std::to_string(std::lround((now().realTime - start) * 100)) + " ";
    };
  };
  const auto isOpen = [] { return UIManager::Instance().TryGetUI(WindowID::TransitionUI) != nullptr; };
  const auto play = [&]() -> Routine {
    co_await realSeconds(0.1f);
    // Stops game time, so whatever still moves below runs in real time.
    now().scale = 0;
    UIScreenUtil::PlayTransition(tell("shown"), tell("hidden"));
    co_await until(isOpen);
    // Closing the windows must not cut the transition short: its second callback still comes at
    // 1.85 seconds.
    UIManager::Instance().CloseAll();
    const auto isClosed = [&] { return !isOpen(); };
    co_await until(isClosed);
    tell("closed")();

    // Without a second callback the screen stays covered until it is told to uncover, here still
    // after 3 seconds.
    UIScreenUtil::PlayTransition(tell("shown"));
    co_await realSeconds(3);
    told += isOpen() ? "covered " : "";
    UIScreenUtil::HideTransitionUI(tell("hidden"));
    co_await realSeconds(1.1f);
    told += isOpen() ? "covered " : "";
    // Nothing covers the screen any more, so the callback runs at once and isn't lost.
    UIScreenUtil::HideTransitionUI(tell("at once"));
  };
  EXPECT_EQ(played("wait 8", [&] { start(play()); }), "0");
  EXPECT_EQ(told, "shown85 hidden185 closed0 shown85 covered hidden100 at once0 ");
}

TEST(TheTransition, CoversAgainWhileItLeaves) {
  std::string told;
  const auto tell = [&](const char* what) { return [&told, what] { told += what; }; };
  const auto play = [&]() -> Routine {
    co_await realSeconds(0.1f);
    UIScreenUtil::PlayTransition(tell("home "));
    co_await realSeconds(1);
    UIScreenUtil::HideTransitionUI(tell("free "));
    co_await realSeconds(0.5f);
    // Comes half a second into an uncovering that takes a whole one. The screen covers again, and
    // "free" has to wait.
    UIScreenUtil::PlayTransition(tell("battle "));
    co_await realSeconds(2);
    told += UIManager::Instance().TryGetUI(WindowID::TransitionUI) ? "covered " : "";
    UIScreenUtil::HideTransitionUI(tell("begins "));
    UIScreenUtil::HideTransitionUI({});
    co_await realSeconds(1.1f);
    told += UIManager::Instance().TryGetUI(WindowID::TransitionUI) ? "covered " : "";
  };
  EXPECT_EQ(played("wait 6", [&] { start(play()); }), "0");
  // The callback of the interrupted uncovering isn't lost: it runs at the next one, ahead of
  // "begins".
  EXPECT_EQ(told, "home battle covered free begins ");
}

TEST(TheTransition, HoldsPopUpsBackWhileThePlayerLeaves) {
  std::string told;
  const auto look = [&] { told += UIManager::Instance().TryGetUI(WindowID::MailUIPanel) ? "open " : "waits "; };
  const auto play = [&]() -> Routine {
    co_await realSeconds(0.1f);
    UIScreenUtil::PlayTransition({});
    // Asked for while the screen is being covered, so the window has to wait.
    UIManager::Instance().TryOpenPopDelay({.WindowId = WindowID::MailUIPanel});
    co_await realSeconds(1);
    look();
    UIScreenUtil::HideTransitionUI();
    // The uncovering takes a second, so after a tenth of it the window opens while the transition
    // is still leaving.
    co_await realSeconds(0.1f);
    look();
  };
  EXPECT_EQ(played("wait 3", [&] { start(play()); }), "0");
  EXPECT_EQ(told, "waits open ");
}
