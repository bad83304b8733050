// Buying power, for diamonds or for watching an advert, a few times a day each.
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
  void OnClose() override;

 private:
  void BuyForDiamonds();
  void WatchAdvert();

  Ref<Text> Text_Title, Text_RestDiamondBuy, Text_RestAdsBuy;
  Ref<Text> DiamondBuyPowerCount, AdsBuyPowerCount;
  Ref<GoldTextCtrl> TextBtnOKCost;
  Ref<Object> diamondNode;  // contains the price
  Ref<ButtonCtrl> Button_Diamond, Button_Ads, Button_Close;
  Ref<AdsButtonUtil> Advert;  // greys the second button while no advert is available
  PowerBuyPanelData data_;
};

}  // namespace game
