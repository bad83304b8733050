// Offers the fallen hero to go on, for diamonds, a revive coin or an advert. The clock that runs down only presses:
// after 0 it goes, and the offer stays. Opened by the battle (GameStartData::offerRevive), with a BuyRebornDialogData.
#pragma once

#include "game/battle/core/start_data.h"
#include "game/data/game_data_hub.h"
#include "game/events/event_dispatcher.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

struct BuyRebornDialogData {
  std::function<void(EReviveType)> OnRevive;
  std::function<void()> OnCancel;  // he declined, or it was refused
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
  bool LacksDiamonds() const;
  void ShowWayToPay();  // a coin, if he has one, else diamonds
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
  Ref<GoldTextCtrl> goldCtrl, rebornCoinCtrl;                    // prices
  Ref<GoldTextCtrl> adsHealth, diamondHealth, rebornCoinHealth;  // with how much he gets up

  BuyRebornDialogData data_;
  std::optional<PauseHold> pause_;
  int diamondPrice_ = 0, coinPrice_ = 0;
  float elapsed_ = 0;    // seconds
  bool isBusy_ = false;  // an advert runs, or a revive has been asked for
};

}  // namespace game
