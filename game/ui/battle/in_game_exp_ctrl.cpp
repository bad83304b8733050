#include "game/ui/battle/in_game_exp_ctrl.h"

#include <algorithm>

#include "engine/app/frame.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/item_manager.h"
#include "game/battle/skills/choice_queue.h"
#include "game/services/sound/sound_manager.h"
#include "game/ui/battle/running_battle.h"
#include "game/ui/framework/battle_ui_helper.h"

namespace game {

namespace {

constexpr int SliderScale = 1000, LevelUpSound = 15;
constexpr float FillSpeed = 2;                                  // bars a second
constexpr float LevelUpDelay = 0.3f, AfterLevelUpDelay = 0.2f;  // seconds

const bool known = registerComponent<InGameExpCtrl>("InGameExpCtrl");

}  // namespace

void InGameExpCtrl::describe(Fields<InGameExpCtrl>& f) {
  f.also<UIBase>().need(
      FIELDS(InGameExpCtrl, ExpSlider, ExpSliderShine, ExpEffectAnimator, Text_Level, ExpParticle, IndicatorHolder));
}

void InGameExpCtrl::OnInit() {
  for (const Ref<ProgressbarCtrl>& slider : {ExpSlider, ExpSliderShine}) slider->SetMaxValue(SliderScale);
}

void InGameExpCtrl::Listen(bool on) {
  const auto change = on ? &Listener::Add : &Listener::Remove;
  Battle& battle = runningBattle();
  const auto experience = Delegate<>::to<&InGameExpCtrl::OnExperience>(this);
  for (Calls<>* gains : {&battle.player->OnExpChanged, &battle.player->OnLevelUp}) {
    on ? * gains += experience : * gains -= experience;
  }
  (battle.listener.*change)("InGame_Event_Seq_LevelupSKillLearn",
                            Listener::Callback::to<&InGameExpCtrl::OnChoice>(this));
  (battle.listener.*change)("InGame_Event_GameOver", Listener::Callback::to<&InGameExpCtrl::OnGameOver>(this));
  if (!BattleUIHelper::BattleListener) return;
  Listener& panels = *BattleUIHelper::BattleListener;
  (panels.*change)("UI_Event_SkillLearnPanel_ShowFinish", Listener::Callback::to<&InGameExpCtrl::OnChoiceShown>(this));
  (panels.*change)("UI_Event_SkillLearnPanel_HIDE", Listener::Callback::to<&InGameExpCtrl::OnChoiceHidden>(this));
}

void InGameExpCtrl::OnShow() {
  const Battle& battle = runningBattle();
  Listen(true);
  shownLevel_ = battle.player->Level;
  Text_Level->set(std::to_string(shownLevel_));
  enter(ExpBarState::Filling);
  ExpEffectAnimator->play("Show", "ScaleLayer");

  const vec4 panel = object().rect()->area();
  const float middle = IndicatorHolder->anchored().y + IndicatorHolder->area().y + IndicatorHolder->area().w / 2;
  battle.items->TopBarShare = panel.w > 0 ? -middle / panel.w : 0;
}

void InGameExpCtrl::OnClose() {
  Listen(false);
  enter(ExpBarState::Hidden);
  ExpEffectAnimator->play("Hide", "ScaleLayer");
}

// ---- what happens to the hero

float InGameExpCtrl::TargetFill() const {
  const BattlePlayerState& hero = *runningBattle().player;
  return shownLevel_ < hero.Level ? 1 : hero.GetExpRatio();
}

void InGameExpCtrl::OnExperience() {
  if (state_ == ExpBarState::Filling && ExpEffectAnimator->current("AddExpLayer") == "Normal") {
    ExpEffectAnimator->play("AddExp", "AddExpLayer");
  }
}

void InGameExpCtrl::OnChoice(const EventArgs&) {
  shownLevel_ = std::min(shownLevel_ + 1, runningBattle().player->Level);
  enter(ExpBarState::AfterLevelUp);
}

void InGameExpCtrl::OnChoiceShown(const EventArgs&) {
  if (state_ == ExpBarState::AfterLevelUp) ExpParticle->object().setActive(true);
}

void InGameExpCtrl::OnChoiceHidden(const EventArgs&) {
  if (state_ == ExpBarState::AfterLevelUp && shownLevel_ >= runningBattle().player->Level)
    ExpParticle->object().setActive(false);
}

// ---- states

void InGameExpCtrl::enter(ExpBarState state) {
  if (state_ == state) return;
  state_ = state;
  timer_ = 0;
  queued_ = false;
  switch (state) {
    case ExpBarState::Filling:
      ExpParticle->object().setActive(false);
      ShowFill(TargetFill());
      ExpEffectAnimator->play("Normal", "Base Layer");
      ExpEffectAnimator->play("Normal", "LevelUpScaleLayer");
      break;
    case ExpBarState::LevelUp:
      SoundManager::Instance().PlayUI(LevelUpSound);
      Text_Level->set(std::to_string(shownLevel_ + 1));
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

void InGameExpCtrl::OnUpdate() {
  const float dt = now().dt;
  const bool hasGained = shownLevel_ < runningBattle().player->Level;
  timer_ += dt;
  switch (state_) {
    case ExpBarState::Filling:
      if (TargetFill() > fill_) ShowFill(std::min(fill_ + FillSpeed * dt, TargetFill()));
      if (fill_ >= 1 && hasGained) enter(ExpBarState::LevelUp);
      break;
    case ExpBarState::LevelUp:
      if (timer_ >= LevelUpDelay && !std::exchange(queued_, true)) runningBattle().choices->QueueLevelUpChoice();
      break;
    case ExpBarState::AfterLevelUp:
      if (timer_ >= AfterLevelUpDelay) enter(hasGained ? ExpBarState::LevelUp : ExpBarState::Filling);
      break;
    case ExpBarState::Hidden:
      break;
  }
}

void InGameExpCtrl::ShowFill(float fill) {
  fill_ = fill;
  for (const Ref<ProgressbarCtrl>& slider : {ExpSlider, ExpSliderShine})
    slider->SetCurrentValue(int(fill * SliderScale));
}

}  // namespace game
