// Experience and level in a battle. The bar shows the hero's experience. A full bar triggers the choice of a skill:
//
//   Filling       until the bar is full
//   LevelUp       shows the new level, and soon asks for the choice
//   AfterLevelUp  the choice is open; then comes the next level, if the hero has gained more than one
#include <algorithm>

#include "engine/anim/clips.h"
#include "engine/app/frame.h"
#include "engine/render/particles.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/item_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/panels/battle_ui_helper.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/progress_ctrl.h"
#include "game/sound/sound_manager.h"
#include "game/ui/battle/running_battle.h"

namespace game {

namespace {

// The sliders take whole numbers, so a fill from 0 to 1 is multiplied by SliderScale and cut off:
// 0.4567 becomes 456.
constexpr int SliderScale = 1000, LevelUpSound = 15;
constexpr float FillSpeed = 2;                                  // bars per second
constexpr float LevelUpDelay = 0.3f, AfterLevelUpDelay = 0.2f;  // seconds

class InGameExpCtrl : public UIBase {
 public:
  static void describe(Fields<InGameExpCtrl>& f) {
    f.also<UIBase>().need(
        FIELDS(InGameExpCtrl, ExpSlider, ExpSliderShine, ExpEffectAnimator, Text_Level, ExpParticle, IndicatorHolder));
  }
  void OnInit() override {
    for (const Ref<ProgressbarCtrl>& slider : {ExpSlider, ExpSliderShine}) slider->SetMaxValue(SliderScale);
  }
  // The state is Hidden at this point, from the start or from OnClose, so entering Filling really
  // runs its setup and puts the bar at the current experience without animation.
  void OnShow() override {
    const Battle& battle = runningBattle();
    Listen();
    ShowLevel();
    enter(ExpBarState::Filling);
    ExpEffectAnimator->play("Show", "ScaleLayer");

    const vec4 panel = object().rect()->area();
    // The holder's middle, negative when it lies below the anchor. With anchored y -150, area y
    // -50 and height 100 it is -150; in a panel 2000 high the share is 0.075. A panel without
    // height gives 0 instead of a division by zero.
    const float middle = IndicatorHolder->anchored().y + IndicatorHolder->area().y + IndicatorHolder->area().w / 2;
    battle.items->TopBarShare = panel.w > 0 ? -middle / panel.w : 0;
  }
  void OnUpdate() override {
    const float dt = now().dt;
    timer_ += dt;
    switch (state_) {
      case ExpBarState::Filling:
        // The bar only rises here, and min() keeps it from passing the target: at 0.50 with a
        // target of 0.51, a step of 0.032 ends at 0.51. It falls only through enter(Filling).
        if (TargetFill() > fill_) ShowFill(std::min(fill_ + FillSpeed * dt, TargetFill()));
        // A gained level sets the target to 1, but the celebration waits until the bar has visibly
        // got there.
        if (fill_ >= 1 && HasGained()) enter(ExpBarState::LevelUp);
        break;
      case ExpBarState::LevelUp:
        // The delay is tested first, so isQueued_ is only set once it is over, and the choice is
        // queued once per level. The state then stays LevelUp until the battle announces the
        // choice and OnChoice moves on.
        if (timer_ >= LevelUpDelay && !std::exchange(isQueued_, true)) runningBattle().choices->QueueLevelUpChoice();
        break;
      case ExpBarState::AfterLevelUp:
        // Several levels gained at once go round LevelUp and AfterLevelUp one by one. Filling
        // returns when none is left.
        if (timer_ >= AfterLevelUpDelay) enter(HasGained() ? ExpBarState::LevelUp : ExpBarState::Filling);
        break;
      case ExpBarState::Hidden:
        break;
    }
  }
  // Hidden stops the work in OnUpdate, and lets the next OnShow enter Filling afresh.
  void OnClose() override {
    enter(ExpBarState::Hidden);
    ExpEffectAnimator->play("Hide", "ScaleLayer");
  }

 private:
  enum class ExpBarState { Filling, LevelUp, AfterLevelUp, Hidden };

  void Listen() {
    Battle& battle = runningBattle();
    hearWhileOpen(battle.player->OnExpChanged, [this] { OnExperience(); });
    hearWhileOpen(battle.player->OnLevelUp, [this] { OnExperience(); });
    hearWhileOpen(battle.listener, "InGame_Event_Seq_LevelupSKillLearn", [this](auto&) { OnChoice(); });
    hearWhileOpen(battle.listener, "InGame_Event_GameOver", [this](auto&) { enter(ExpBarState::Filling); });
    Listener& panels = BattleUIHelper::BattleListener;
    hearWhileOpen(panels, "UI_Event_SkillLearnPanel_ShowFinish", [this](auto&) { OnChoiceShown(); });
    hearWhileOpen(panels, "UI_Event_SkillLearnPanel_HIDE", [this](auto&) { OnChoiceHidden(); });
  }

  // ---- the hero's progress

  bool HasGained() const { return runningBattle().choices->LevelsToCelebrate() > 0; }

  float TargetFill() const { return HasGained() ? 1 : runningBattle().player->GetExpRatio(); }

  // Only plays the effect; OnUpdate reads the experience itself. Gains in quick succession don't
  // restart the clip, since its layer must be back at "Normal" first.
  void OnExperience() {
    if (state_ == ExpBarState::Filling && ExpEffectAnimator->current("AddExpLayer") == "Normal") {
      ExpEffectAnimator->play("AddExp", "AddExpLayer");
    }
  }

  void OnChoice() {
    ShowLevel();
    enter(ExpBarState::AfterLevelUp);
  }

  void OnChoiceShown() {
    if (state_ == ExpBarState::AfterLevelUp) ExpParticle->object().setActive(true);
  }

  // The particles stay on between the choices for several levels, and go out after the last one.
  void OnChoiceHidden() {
    if (state_ == ExpBarState::AfterLevelUp && !HasGained()) ExpParticle->object().setActive(false);
  }

  // ---- states

  void enter(ExpBarState state) {
    // Entering the current state again must not restart its timer, sound or clips.
    if (state_ == state) return;
    state_ = state;
    timer_ = 0;
    switch (state) {
      case ExpBarState::Filling:
        ExpParticle->object().setActive(false);
        // Jumps instead of gliding: after a level-up the bar drops from full to what is left over,
        // say 0.3.
        ShowFill(TargetFill());
        ExpEffectAnimator->play("Normal", "Base Layer");
        ExpEffectAnimator->play("Normal", "LevelUpScaleLayer");
        break;
      case ExpBarState::LevelUp:
        // Cleared for each level, or the second of several would never ask for its choice.
        isQueued_ = false;
        SoundManager::Instance().PlayUI(LevelUpSound);
        ShowLevel(1);
        ExpEffectAnimator->play("Full", "Base Layer");
        ExpEffectAnimator->play("Full", "LevelUpScaleLayer");
        break;
      case ExpBarState::Hidden:
        ExpParticle->object().setActive(false);
        break;
      case ExpBarState::AfterLevelUp:
        break;
    }
  }

  // At level 7 with three to celebrate this shows 4, and LevelUp passes 1 to show 5. Once the
  // count is down to 2, the plain call gives 5 as well, so the number doesn't jump.
  void ShowLevel(int celebrated = 0) {  // without those that are yet to be celebrated
    const Battle& battle = runningBattle();
    Text_Level->set(std::to_string(battle.player->Level - battle.choices->LevelsToCelebrate() + celebrated));
  }

  void ShowFill(float fill) {
    fill_ = fill;
    for (const Ref<ProgressbarCtrl>& slider : {ExpSlider, ExpSliderShine})
      slider->SetCurrentValue(int(fill * SliderScale));
  }

  Ref<ProgressbarCtrl> ExpSlider, ExpSliderShine;
  Ref<Clips> ExpEffectAnimator;
  Ref<Text> Text_Level;
  Ref<Particles> ExpParticle;  // while the choice for a level-up is open
  Ref<Rect> IndicatorHolder;   // pointers to objects outside the screen stay below its middle

  ExpBarState state_ = ExpBarState::Hidden;
  float timer_ = 0;        // seconds in the current state
  bool isQueued_ = false;  // the choice of the new level
  float fill_ = 0;
};

AT_START(registerComponent<InGameExpCtrl>("InGameExpCtrl"));

}  // namespace
}  // namespace game
