// Offers to revive the hero, for diamonds, a revive coin or an advert. The countdown only adds pressure: at 0 the offer
// stays. The battle opens this panel (GameStartData::offerRevive) with a BuyRebornDialogData.
#pragma once

#include "game/battle/core/start_data.h"
#include "game/data/game_data_hub.h"
#include "game/events/event_dispatcher.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

struct BuyRebornDialogData {
  std::function<void(EReviveType)> OnRevive;
  std::function<void()> OnCancel;  // the player declined, or the revive was refused
  bool ShowClose = true;
};

class BuyRebornDialogCtrl : public UIBase {
 public:
  static bool TryOpenBuyRebornDialog(std::function<void(EReviveType)> onRevive, std::function<void()> onCancel);

  static void describe(Fields<BuyRebornDialogCtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnBackButtonClick() override { Cancel(); }
  void OnClose() override;

 private:
  void ShowWayToPay();  // a coin if the player has one, otherwise diamonds
  void OnBuyClick(EReviveType type);
  void WatchAdvert();
  void Request(EReviveType type);
  void OnBought(EReviveType type);
  void OnRefused(EReviveType type, int code);
  void Cancel();
  void OnResetTime(const Event&);

  Ref<Text> TextTime;
  Ref<Object> adsNode, buttonOkGameObj, buttonOkGameObj_RebornCoin;
  Ref<ButtonCtrl> ButtonAds, ButtonOK, ButtonOK_RebornCoin, ButtonClose;
  Ref<GoldTextCtrl> goldCtrl, rebornCoinCtrl;  // prices

  BuyRebornDialogData data_;
  std::optional<PauseHold> pause_;
  int diamondPrice_ = 0, coinPrice_ = 0;
  float elapsed_ = 0;    // seconds
  bool isBusy_ = false;  // an advert is running, or a revive was requested
};

}  // namespace game
