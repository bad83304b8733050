// The player's level with a progress bar. The animation fills the bar level by level:
//
//   badge->UpdateToLevel(5, 0.25f, sparkle, [](int level) { … }, done);
#pragma once

#include "game/panels/ui_manager.h"
#include "game/panels/widgets/progress_ctrl.h"

namespace game {

class CurrencyLevelCtrl : public Component {
 public:
  static void describe(Fields<CurrencyLevelCtrl>& f);

  void SetLevel(int level, float percent);  // at once; at the highest level the bar is full
  void UpdateToLevel(int level, float percent, std::function<void()> onFull = {},
                     std::function<void(int level)> onLevelUp = {}, std::function<void()> onFinish = {});
  int Level() const { return currentLevel_; }
  void OnClose();

 protected:
  void created() override;

 private:
  struct Goal {
    int level;
    float percent;
    std::function<void()> onFull;
    std::function<void(int)> onLevelUp;
    std::function<void()> onFinish;
  };
  Routine Fill(Goal goal);

  Ref<Text> TextLevel;
  Ref<ProgressbarCtrl> ProgressCtrl;
  int currentLevel_ = 0;
  float currentPercent_ = 0;
  float fillTime = 0.35f, levelUpPause = 0.2f, finishPause = 0.1f;  // in seconds; fillTime is for a whole bar
  Run routine_;
  std::optional<ScreenHold> mask_;  // while the bar fills towards a new level
};

}  // namespace game
