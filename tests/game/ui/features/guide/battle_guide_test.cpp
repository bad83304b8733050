// The lesson on how to steer. Whatever happens to it, the battle goes on afterwards.
#include "game/data/game_data_hub.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "tests/game/ui/features/guide/lesson.h"

using namespace game;

TEST(TheStick, IsTaughtWhileTheBattleWaits) {
  constexpr vec2 Thumb(540, 400);
  // The last field lists what the lesson has reported, in order and with a space after each word.
  const struct {
    const char* what;
    std::function<void(Finger&)> happens;
    bool isPaused;
    const char* told;
  } cases[] = {
      {"nothing", [](Finger&) {}, true, ""},
      {"a touch", [&](Finger& finger) { finger.press(Thumb); }, false, "CLICK FINISH_SINGLE FINISH_GROUP "},
      {"a touch after it has been shown anew",
       [&](Finger& finger) {
         EventManager::Dispatcher().PushEvent(EventType::Guide_RefreshUI);
         pass(30);
         finger.press(Thumb);
       },
       false, "SHOW CLICK FINISH_SINGLE FINISH_GROUP "},
      {"a touch while it comes up",
       [&](Finger& finger) {
         EventManager::Dispatcher().PushEvent(EventType::Guide_RefreshUI);
         pass(5);
         finger.press(Thumb);
       },
       true, "SHOW "},
      {"the battle is left", [](Finger&) { UIManager::Instance().CloseAll(); }, false, "HANGUP "},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    withFinger([&](Object& canvas, Finger& finger) {
      Lesson lesson(canvas, "guideAction guideComplete", "GameIn_JoyGuide 999:GameInMove", "InGame_Joy");
      // The stick has to be open before the lesson begins, because the lesson points at it.
      UIManager::Instance().OpenUI(WindowID::Joystick);
      lesson.begin();
      pass(30);
      EXPECT_TRUE(GameDataHub::IsPaused());
      // Showing the lesson anew takes a while. A touch after pass(30) finishes it, but one after
      // pass(5) is too early: only "SHOW " is told and the battle goes on waiting.
      c.happens(finger);
      pass(20);
      EXPECT_EQ(GameDataHub::IsPaused(), c.isPaused);
      EXPECT_EQ(lesson.told, c.told);
    });
    // The lesson and its canvas are gone here. Even the two cases that were still paused above
    // must have let the battle go on.
    EXPECT_FALSE(GameDataHub::IsPaused());
  }
}
