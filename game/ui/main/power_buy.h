// Buying power, for diamonds or for watching an advert, a few times a day each. Also shows how long recovery takes.
#pragma once

#include "game/panels/pop_data.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/ads_button_util.h"

namespace game {

class PowerBuyUICtrl : public UIBase {
 public:
  static void Offer(PowerBuyPanelData data = {});  // opens it once, even if several buttons are pressed at once

  static void describe(Fields<PowerBuyUICtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnUpdate() override;
  void OnClose() override;

 private:
  void ShowWaiting();
  void ShowAdvert();
  void BuyForDiamonds();
  void WatchAdvert();

  Ref<Text> Text_Title, Text_RestDiamondBuy, Text_RestAdsBuy;
  Ref<Text> DiamondBuyPowerCount, AdsBuyPowerCount;
  Ref<Text> Waiting;
  Ref<ButtonCtrl> Trials;  // they need no power
  Ref<GoldTextCtrl> TextBtnOKCost;
  Ref<Object> diamondNode;  // contains the price
  Ref<ButtonCtrl> Button_Diamond, Button_Ads, Button_Close;
  Ref<AdsButtonUtil> Advert;  // checks whether an advert is available
  PowerBuyPanelData data_;
};

}  // namespace game
