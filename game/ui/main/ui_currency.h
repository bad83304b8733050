// The bar above all pages: the player's level, power, gold and diamonds. What he gains flies here, and the counters
// follow as the pieces arrive.
#pragma once

#include "game/events/event_dispatcher.h"
#include "game/ui/framework/ui_base.h"
#include "game/ui/widgets/button_ctrl.h"
#include "game/ui/widgets/currency_level_ctrl.h"

namespace game {

class UICurrency : public UIBase {
 public:
  static void describe(Fields<UICurrency>& f);
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;
  void OnUpdate() override;

  Object* CounterOf(int itemId) const;  // its icon; none for what has no counter here

 private:
  void OnEvent(const Event& event);
  void RefreshAll();
  void ShowPower(int power);
  void ShowTime();  // to the next point of power
  void SetExp(int total, bool atOnce);
  void OpenShopButtons();
  void GoToShop(std::string section);

  Ref<ButtonCtrl> Button_Power, Button_Gold, Button_Diamond, Button_TalentStone;
  Ref<CurrencyLevelCtrl> mLevelCtrl;
  Ref<ProgressTextCtrl> mProgressCtrl;  // of power
  Ref<Image> Image_Power, Image_Gold, Image_Diamond;
  Ref<Text> Text_Gold, Text_Diamond, Text_TalentStone, Text_Time, TextVitCost;
  Ref<Clips> VitCostAnimator;
  float timer = 0;
};

}  // namespace game
