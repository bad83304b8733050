// The lucky dip: shows the content of a present that the hero has picked up. The battle has already drawn the content,
// and hands it over when the player continues. Open it with a LotteryPanelData.
#include "engine/app/input.h"
#include "game/battle/core/battle_view.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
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
                                 ButtonSkipAnimation, ButtonAnywhere, TextSkip));
  }
  void OnInit() override {
    ButtonContinue->onClick = Delegate<>::to<&InGameLotteryUICtrl::Continue>(this);
    ButtonStart->onClick = Delegate<>::to<&InGameLotteryUICtrl::Open>(this);
    ButtonSkipAnimation->onClick = Delegate<>::to<&InGameLotteryUICtrl::Skip>(this);
    ButtonAnywhere->onClick = Delegate<>::to<&InGameLotteryUICtrl::OnTouch>(this);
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
    ButtonAnywhere->object().setActive(false);
    ButtonSkipAnimation->object().setActive(false);
    SlotTrain->Reset();
    SlotResult->Reset();
    Animator->play("Show");
    SlotTrain->Show(present_);
    const Ref<Object> button = ButtonStart->object().parent();  // the parent, since pressing scales the button itself
    button->setScale(vec3(0));
    lotterySequence().wait(0.5f).append(scaleTo(button, 1.2f, 0.16f)).append(scaleTo(button, 1, 0.16f));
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
  }

  // The first touch opens the present. Once that is offered, the next one skips the animation.
  void OnTouch() { phase_ == Phase::Ready ? Open() : Skip(); }

  void Open() {
    if (phase_ != Phase::Ready) return;
    phase_ = Phase::Spinning;
    ButtonAnywhere->object().setActive(false);
    SlotTrain->StartSlot();
    lotterySequence()
        .wait(0.5f)
        .append(scaleTo(ButtonStart->object().parent(), 0, 0.2f))
        .wait(0.8f)
        .call(Delegate<>::to<&InGameLotteryUICtrl::OfferSkip>(this));
  }

  void OfferSkip() {
    constexpr int whole = 3;  // shows of each size that can't be skipped, until that feature is open
    if (!neighbours().isUnlocked(SystemType::InGameLotteryPanelSkillAnimation)) {
      const PlayerPrefsMgr::Pref<int>& played = PlayerPrefsMgr::LotteryPlayedSkillCount[present_.skills.size() / 2];
      if (played.Get() < whole) return played.Set(played.Get() + 1);
    }
    ButtonAnywhere->object().setActive(true);
    ButtonSkipAnimation->object().setActive(true);
    UIAssistant::SetAlpha(*TextSkip, 0);
    lotterySequence().append(fade(TextSkip, 1, 1).ease(Ease::OutQuart)).loop(-1, true);
  }

  void Skip() {
    if (phase_ != Phase::Spinning) return;
    killTweens(LOTTERY_TWEEN_ID);
    SlotTrain->SkipAnimation();
    ShowResult();
  }

  void ShowResult() {
    phase_ = Phase::Over;
    ButtonStart->object().parent()->setScale(vec3(0));
    ButtonSkipAnimation->object().setActive(false);
    SlotResult->ShowResult(SlotTrain->GetResultList());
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
  Ref<Text> TextSkip;

  LotteryPanelData present_;
  Phase phase_ = Phase::Over;
  std::optional<ChoiceHold> hold_;
};

AT_START(registerComponent<InGameLotteryUICtrl>("InGameLotteryUICtrl"));

}  // namespace
}  // namespace game
