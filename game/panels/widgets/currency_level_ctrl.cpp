/*
 * Shows a level and its progress, either at once or as an animation that climbs through the levels
 * in between. SetLevel is the one place that writes the current state and both displays, and the
 * coroutine Fill calls it frame by frame. Fill starts from that state, so SetLevel has to be
 * called before the first UpdateToLevel. A new animation or OnClose cancels the one that is
 * running, and its remaining callbacks are not called.
 */
#include "game/panels/widgets/currency_level_ctrl.h"

#include "engine/app/frame.h"
#include "game/data/user_data.h"

namespace game {

namespace {

constexpr int WholeBar = 1000;
constexpr float Moment = 0.00001f;  // of game time: the new level waits while its panel pauses the game

AT_START(registerComponent<CurrencyLevelCtrl>("CurrencyLevelCtrl"));

}  // namespace

void CurrencyLevelCtrl::describe(Fields<CurrencyLevelCtrl>& f) {
  f.need(FIELDS(CurrencyLevelCtrl, TextLevel, ProgressCtrl))
      .value(FIELDS(CurrencyLevelCtrl, fillTime, levelUpPause, finishPause));
}

void CurrencyLevelCtrl::created() { ProgressCtrl->SetMaxValue(WholeBar); }

void CurrencyLevelCtrl::OnClose() {
  routine_.stop();
  // The hold belongs to the widget and not to the coroutine, so stopping the routine alone would
  // leave the screen held.
  mask_.reset();
}

void CurrencyLevelCtrl::SetLevel(int level, float percent) {
  const int highest = GameUtils::User::GetMaxLevel();
  currentLevel_ = std::clamp(level, 1, highest);
  // The fraction runs from 0 to 1. The highest level has no next one to fill towards, so its bar
  // is full whatever was passed.
  currentPercent_ = currentLevel_ == highest ? 1 : std::clamp(percent, 0.f, 1.f);
  TextLevel->set(std::to_string(currentLevel_));
  ProgressCtrl->SetCurrentPercent(currentPercent_);
}

void CurrencyLevelCtrl::UpdateToLevel(int level, float percent, std::function<void()> onFull,
                                      std::function<void(int)> onLevelUp, std::function<void()> onFinish) {
  OnClose();
  Goal goal{std::min(level, GameUtils::User::GetMaxLevel()), percent, std::move(onFull), std::move(onLevelUp),
            std::move(onFinish)};
  routine_ = start(Fill(std::move(goal)));
}

Routine CurrencyLevelCtrl::Fill(Goal goal) {
  // From level 3 at 0.5 to level 5 at 0.25, the bar fills from 0.5 to 1, then from 0 to 1, then
  // from 0 to 0.25. The loop calls onFull twice and onLevelUp with 4 and 5. A goal that isn't
  // ahead skips the loop and goes straight to onFinish.
  while (currentLevel_ < goal.level || (currentLevel_ == goal.level && currentPercent_ < goal.percent)) {
    const bool levelUp = currentLevel_ < goal.level;
    // The speed is constant for any distance: with a fillTime of 0.35, filling from 0.4 to 1 takes
    // 0.21 seconds.
    const float from = currentPercent_, to = levelUp ? 1 : goal.percent, length = (to - from) * fillTime;
    for (float time = 0; time < length;) {
      co_await nextFrame();
      if (now().scale == 0) {  // a panel that needs input has paused the game, such as the one for the previous level
        mask_.reset();
        continue;
      }
      if (levelUp && !mask_) mask_.emplace();
      time += now().realDt;
      SetLevel(currentLevel_, between(from, to, eased(UsualEase, std::min(time / length, 1.f))));
    }
    if (!levelUp) {
      co_await realSeconds(finishPause);
      break;
    }
    if (goal.onFull) goal.onFull();
    co_await realSeconds(levelUpPause);
    // The callback gets the new level while the old one is still displayed. The hold must end
    // before the wait below, because a panel opened here may need input.
    if (goal.onLevelUp) goal.onLevelUp(currentLevel_ + 1);
    mask_.reset();
    co_await seconds(Moment);
    SetLevel(currentLevel_ + 1, 0);
  }
  if (goal.onFinish) goal.onFinish();
}

}  // namespace game
