// The lucky dip: shows the content of a present that the hero has picked up. The battle has already drawn the content,
// and hands it over when the player continues. Open it with a LotteryPanelData.
#include "engine/app/input.h"
#include "game/battle/core/battle_view.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_base.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/sound/music.h"
#include "game/ui/battle/choice_hold.h"
#include "game/ui/battle/lottery_tweens.h"
#include "game/ui/battle/lottery_ui_slot_result.h"
#include "game/ui/battle/running_battle.h"

namespace game {

namespace {

class InGameLotteryUICtrl : public UIBase {
 public:
  static void describe(Fields<InGameLotteryUICtrl>& f) {
    f.also<UIBase>().need(FIELDS(InGameLotteryUICtrl, SlotTrain, SlotResult, Animator, ButtonContinue, ButtonStart,
                                 ButtonSkipAnimation, ButtonAnywhere));
  }
  void OnInit() override {
    ButtonContinue->onClick = Delegate<>::to<&InGameLotteryUICtrl::Continue>(this);
    for (const auto& button : {ButtonStart, ButtonSkipAnimation, ButtonAnywhere}) {
      button->onClick = Delegate<>::to<&InGameLotteryUICtrl::OnTouch>(this);
    }
  }
  void OnShow() override {
    const LotteryPanelData* given = Data<LotteryPanelData>();
    present_ = given ? *given : LotteryPanelData();
    SdkAnalytics::AddSlot(present_);
    hold_.emplace();
    hearWhileOpen(BattleUIHelper::BattleListener, "UI_Event_LotteryPanel_SlotShowFinish",
                  [this](auto&) { OnSlotsShown(); });
    hearWhileOpen(BattleUIHelper::BattleListener, "UI_Event_LotteryPanel_SlotSpinFinish",
                  [this](auto&) { ShowResult(); });
    killTweens(LOTTERY_TWEEN_ID);
    Music::Present(true);
    phase_ = Phase::Appearing;
    ButtonStart->object().setActive(true);
    ButtonSkipAnimation->object().setActive(false);
    SlotTrain->Reset();
    SlotResult->Reset();
    Animator->play("Show");
    SlotTrain->Show(present_);
    ButtonAnywhere->object().setActive(false);
    ButtonStart->object().parent()->setScale(vec3(0));  // the parent, since pressing scales the button itself
  }
  void OnUpdate() override {
    if (keyDown(keys::Gamepad)) OnTouch();
  }
  void OnClose() override {
    killTweens(LOTTERY_TWEEN_ID);
    hold_.reset();
    Music::Present(false);
  }

 private:
  enum class Phase { Appearing, Ready, Spinning, Over };

  // ---- animation

  // Only accepts touches from now on: a finger from before is still steering the hero.
  void OnSlotsShown() {
    phase_ = Phase::Ready;
    ButtonAnywhere->object().setActive(true);
    const Ref<Object> button = ButtonStart->object().parent();
    lotterySequence().append(scaleTo(button, 1.2f, 0.16f)).append(scaleTo(button, 1, 0.16f));
  }

  // The first touch opens the present, the next one skips the animation.
  void OnTouch() {
    if (phase_ == Phase::Ready) {
      Open();
    } else if (phase_ == Phase::Spinning) {
      Skip();
    }
  }

  void Open() {
    phase_ = Phase::Spinning;
    ButtonStart->object().setActive(false);
    ButtonSkipAnimation->object().setActive(true);
    SlotTrain->StartSlot();
  }

  void Skip() {
    killTweens(LOTTERY_TWEEN_ID);
    SlotTrain->SkipAnimation();
    ShowResult();
  }

  void ShowResult() {
    phase_ = Phase::Over;
    ButtonStart->object().setActive(false);
    ButtonSkipAnimation->object().setActive(false);
    SlotResult->ShowResult(SlotTrain->GetResultList(), SlotTrain->Gold());
  }

  void Continue() {
    if (!IsOpen() || phase_ != Phase::Over) return;
    CloseSelf();
    runningBattle().skills->TakePresent(present_);
    runningBattle().listener.Broadcast("InGame_Event_TriggerPlayerInvincible");
  }

  Ref<LotteryUISlotTrain> SlotTrain;
  Ref<LotteryUISlotResult> SlotResult;
  Ref<Clips> Animator;
  Ref<ButtonCtrl> ButtonContinue, ButtonStart, ButtonSkipAnimation, ButtonAnywhere;

  LotteryPanelData present_;
  Phase phase_ = Phase::Over;
  std::optional<ChoiceHold> hold_;
};

AT_START(registerComponent<InGameLotteryUICtrl>("InGameLotteryUICtrl"));

}  // namespace
}  // namespace game
