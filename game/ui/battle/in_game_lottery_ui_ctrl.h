// The lucky dip: what is in a present that the hero has picked up. It shows off what the battle has drawn already, and
// hands it over when the player goes on. Opened with a LotteryPanelData.
#pragma once

#include "game/battle/core/battle_view.h"
#include "game/ui/battle/choice_hold.h"
#include "game/ui/battle/lottery_ui_slot_result.h"
#include "game/ui/framework/ui_base.h"

namespace game {

class InGameLotteryUICtrl : public UIBase {
 public:
  static void describe(Fields<InGameLotteryUICtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override;

 private:
  enum class Phase { Appearing, Ready, Spinning, Over };
  void Listen(bool on);
  void OnSlotsShown(const EventArgs&);
  void OnSpinFinish(const EventArgs&) { ShowResult(); }
  void OnStartClick();
  void OfferSkip();
  void OnSkipClick();
  void ShowResult();
  void Continue();

  Ref<LotteryUISlotTrain> SlotTrain;
  Ref<LotteryUISlotResult> SlotResult;
  Ref<Clips> Animator;
  Ref<ButtonCtrl> ButtonContinue, ButtonStart, ButtonSkipAnimation;
  Ref<Image> ButtonStartArea;  // takes no touches until the ring is complete
  Ref<Text> TextSkip;

  LotteryPanelData present_;
  Phase phase_ = Phase::Over;
  std::optional<ChoiceHold> hold_;
};

}  // namespace game
