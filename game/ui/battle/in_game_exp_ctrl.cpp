// Experience and level in a battle. The bar shows the hero's experience. A full bar triggers the choice of a skill:
//
//   Filling       until the bar is full
//   LevelUp       shines for a moment, until the choice opens
//   AfterLevelUp  the choice is open
//
// There is a minimum time between two choices. If the hero gains levels faster, the bar fills more slowly, so that it
// is full just when the next choice is allowed.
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

constexpr int SliderScale = 1000, LevelUpSound = 15;
constexpr float FillSpeed = 2;             // bars per second
constexpr float AfterLevelUpDelay = 0.2f;  // seconds

class InGameExpCtrl : public UIBase {
 public:
  static void describe(Fields<InGameExpCtrl>& f) {
    f.also<UIBase>().need(
        FIELDS(InGameExpCtrl, ExpSlider, ExpSliderShine, ExpEffectAnimator, Text_Level, ExpParticle, IndicatorHolder));
  }
  void OnInit() override {
    for (const Ref<ProgressbarCtrl>& slider : {ExpSlider, ExpSliderShine}) slider->SetMaxValue(SliderScale);
  }
  void OnShow() override {
    const Battle& battle = runningBattle();
    Listen();
    ShowLevel();
    enter(ExpBarState::Filling);
    ExpEffectAnimator->play("Show", "ScaleLayer");

    const vec4 panel = object().rect()->area();
    const float middle = IndicatorHolder->anchored().y + IndicatorHolder->area().y + IndicatorHolder->area().w / 2;
    battle.items->TopBarShare = panel.w > 0 ? -middle / panel.w : 0;
  }
  void OnUpdate() override {
    const float dt = now().dt;
    timer_ += dt;
    switch (state_) {
      case ExpBarState::Filling:
        if (TargetFill() > fill_) ShowFill(std::min(fill_ + GetFillSpeed() * dt, TargetFill()));
        if (fill_ >= 1) enter(ExpBarState::LevelUp);
        break;
      case ExpBarState::AfterLevelUp:
        if (timer_ >= AfterLevelUpDelay) enter(ExpBarState::Filling);
        break;
      case ExpBarState::LevelUp:
      case ExpBarState::Hidden:
        break;
    }
  }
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

  float TargetFill() const {
    constexpr float notYet = 0.97f;  // without a new level, the bar must not look full
    return HasGained() ? 1 : std::min(runningBattle().player->GetExpRatio(), notYet);
  }

  float GetFillSpeed() const {
    const float wait = runningBattle().choices->GetWait();
    return HasGained() && wait > 0 ? std::min((1 - fill_) / wait, FillSpeed) : FillSpeed;
  }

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

  void OnChoiceHidden() {
    if (state_ == ExpBarState::AfterLevelUp && !HasGained()) ExpParticle->object().setActive(false);
  }

  // ---- states

  void enter(ExpBarState state) {
    if (state_ == state) return;
    state_ = state;
    timer_ = 0;
    switch (state) {
      case ExpBarState::Filling:
        ExpParticle->object().setActive(false);
        ShowFill(HasGained() ? 0 : TargetFill());
        ExpEffectAnimator->play("Normal", "Base Layer");
        ExpEffectAnimator->play("Normal", "LevelUpScaleLayer");
        break;
      case ExpBarState::LevelUp:
        runningBattle().choices->QueueLevelUpChoice();
        SoundManager::Instance().PlayUI(LevelUpSound);
        ShowLevel();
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

  void ShowLevel() {  // without those that are yet to be celebrated
    const Battle& battle = runningBattle();
    Text_Level->set(std::to_string(battle.player->Level - battle.choices->LevelsToCelebrate()));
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
  float timer_ = 0;  // seconds in the current state
  float fill_ = 0;
};

AT_START(registerComponent<InGameExpCtrl>("InGameExpCtrl"));

}  // namespace
}  // namespace game
