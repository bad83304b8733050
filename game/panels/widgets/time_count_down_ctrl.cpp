/*
 * Runs a countdown as a coroutine that compares an end time with the server's clock, writes the
 * rest into a text and waits. Starting a countdown stops the one before. FollowDays is a separate
 * loop for pages whose data belong to a day.
 */
#include "game/panels/widgets/time_count_down_ctrl.h"

#include "game/data/server_clock.h"
#include "game/localisation/language_manager.h"

namespace game {

namespace {

AT_START(registerComponent<TimeCountDownCtrl>("TimeCountDownCtrl"));

int64_t leftUntil(int64_t endTime) { return endTime - GameUtils::TimeMgr::FakeServeUTC(); }

}  // namespace

void TimeCountDownCtrl::describe(Fields<TimeCountDownCtrl>& f) {
  f.need(FIELDS(TimeCountDownCtrl, TimeText)).value(FIELDS(TimeCountDownCtrl, deltaCheckTime, TimeCountDownLan));
}

void TimeCountDownCtrl::ShowTimeCountDown(int64_t endTime, std::function<void()> onFinish) {
  routine_.stop();
  if (endTime == 0) {
    TimeText->set("");
  } else {
    routine_ = start(Count(endTime, std::move(onFinish)));
  }
}

void TimeCountDownCtrl::Refresh(int64_t left) {
  const LanguageManager& language = LanguageManager::Instance();
  const std::string time = language.FormatTimeSpan(std::chrono::seconds(std::max<int64_t>(left, 0)));
  TimeText->set(TimeCountDownLan.empty() ? time : say(TimeCountDownLan, time));
}

Routine TimeCountDownCtrl::Count(int64_t endTime, std::function<void()> onFinish) {
  int64_t left = leftUntil(endTime);
  // The body comes before the test, so a moment already past shows as zero for one interval before
  // the countdown ends.
  do {
    Refresh(left);
    co_await seconds(deltaCheckTime);
    left = leftUntil(endTime);
  } while (left >= 0);
  TimeText->set("");
  co_await nextFrame();
  if (onFinish) onFinish();
}

Routine FollowDays(std::function<bool()> isOver, std::function<void()> ask) {
  constexpr float Patience = 60;  // the server's day may end a little later
  for (;;) {
    co_await until(isOver);
    // If isOver still holds after the wait, the question is repeated, about once a minute.
    ask();
    co_await realSeconds(Patience);
  }
}

}  // namespace game
