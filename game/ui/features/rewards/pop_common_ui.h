// The common dialog: a notice, a question or an offer. Opened with a PopCommonData, by UIManager::ShowPopCommon().
#pragma once

#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/framework/pop_data.h"
#include "game/ui/framework/ui_base.h"

namespace game {

class PopCommonUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<PopCommonUIPanelCtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnClose() override;

 private:
  void Answer(std::function<void()> PopCommonData::*action);

  Ref<ButtonCtrl> Button_Mask;  // all around the dialog
  Ref<Text> Text_Title, Text_Content;
  Ref<Object> SimpleRoot, FullRoot;  // hold the single button, and the two
  Ref<ButtonCtrl> Button_OK, Button_Close, Button_Sure, Button_Cancel;
  Ref<Text> Text_Btn_OK, Text_Btn_Sure, Text_Btn_Cancel;
  Ref<GoldTextCtrl> TextBtnOKCost;
  Ref<RewardItemCtrl> RewardItem;
  PopCommonData mData;
};

}  // namespace game
