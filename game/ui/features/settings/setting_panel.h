// What the player can set, where he gets help, and the way out for good.
//
// Sound and music are the same settings as in the pause of a battle, so all is read anew at each opening.
#pragma once

#include <functional>

#include "game/ui/framework/ui_base.h"
#include "game/ui/widgets/drop_down_list_ctrl.h"
#include "game/ui/widgets/ui_line_ctrl.h"

namespace game {

class MainSettingItemCtrl : public Component {  // a switch
 public:
  static void describe(Fields<MainSettingItemCtrl>& f);
  void InitData(bool isOn, std::function<void(bool isOn)> onSwitch);

 private:
  void SetEnable(bool isOn);

  Ref<ButtonCtrl> SettingBtn;
  Ref<Object> EnableObjs, DisableObjs;  // seen while it is on, and while it is off
  std::function<void(bool)> changed;
  bool IsSettingEnable = true;
};

class MainSettingQualityCtrl : public Component {  // a menu of how finely battles are drawn
 public:
  static void describe(Fields<MainSettingQualityCtrl>& f);
  void Init();
  void Refresh();

 private:
  Ref<DropDownListCtrl> QualityDropDownList;
  Ref<Text> Current;
  Ref<Object> CopyItem;
  std::vector<Ref<Object>> ticks;  // one for each level
};

class SettingPanelCtrl : public UIBase {
 public:
  static void describe(Fields<SettingPanelCtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;

 private:
  Ref<MainSettingItemCtrl> MusicBtn, SoundBtn, VibrationBtn;
  Ref<MainSettingQualityCtrl> QualityBtn;
  Ref<ButtonCtrl> LanguageBtn, Button_FeedBack, Button_PrivacyPolicy, Button_TermsOfService, deleteAccountBtn;
  Ref<ButtonCtrl> ButtonCopy, ButtonClose, ButtonBackground, ButtonCredits, ButtonDebug;
  Ref<Object> Credits;  // who made what the game is made of, above the rest
  std::vector<Ref<ButtonCtrl>> CreditsClosers;
  Ref<UILineCtrlOne> FeedBackTitle;
  Ref<Text> TextCurrentLanguage, PlayerInfo_, VersionInfo_;
};

}  // namespace game
