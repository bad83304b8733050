// Experience and level in a battle. The bar follows what the hero gains, and it is what turns a full one into a choice:
//
//   Filling       until it is full
//   LevelUp       it shines for a moment and asks the battle for the choice, which may take its time
//   AfterLevelUp  the choice has come; the next level, if he has gained several at once, or on with filling
//
// So several levels are shown and chosen for one after the other.
#pragma once

#include "engine/anim/clips.h"
#include "engine/render/particles.h"
#include "game/events/listener.h"
#include "game/ui/framework/ui_base.h"
#include "game/ui/widgets/progress_ctrl.h"

namespace game {

class InGameExpCtrl : public UIBase {
 public:
  static void describe(Fields<InGameExpCtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override;

 private:
  enum class ExpBarState { Filling, LevelUp, AfterLevelUp, Hidden };
  void enter(ExpBarState state);
  float TargetFill() const;  // full as long as he has a level to choose for
  void ShowFill(float fill);

  void Listen(bool on);
  void OnExperience();
  void OnChoice(const EventArgs&);
  void OnChoiceShown(const EventArgs&);
  void OnChoiceHidden(const EventArgs&);
  void OnGameOver(const EventArgs&) { enter(ExpBarState::Filling); }

  Ref<ProgressbarCtrl> ExpSlider, ExpSliderShine;
  Ref<Clips> ExpEffectAnimator;
  Ref<Text> Text_Level;
  Ref<Particles> ExpParticle;  // while a level-up is being chosen for
  Ref<Rect> IndicatorHolder;   // pointers to what is out of sight stay below its middle

  ExpBarState state_ = ExpBarState::Hidden;
  float timer_ = 0;  // seconds in this state
  bool queued_ = false;
  int shownLevel_ = 0;  // up to which he has chosen
  float fill_ = 0;
};

}  // namespace game
