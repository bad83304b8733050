// The languages of the game, each by the name that its speakers give it. A tap changes all texts at once.
#pragma once

#include "game/localisation/language_manager.h"
#include "game/ui/framework/ui_base.h"
#include "game/ui/widgets/button_ctrl.h"

namespace game {

class LanguageOneCtrl : public Component {  // one of them
 public:
  static void describe(Fields<LanguageOneCtrl>& f);
  void Init(LanguageType which);
  void Refresh();  // whether it is the player's

 private:
  Ref<Object> ImageFG;  // seen while it is
  Ref<Text> textLanguageSelect, textLanguageUnSelect;
  Ref<ButtonCtrl> ButtonLanguage;
  LanguageType language = LanguageType::English;
};

class LanguageUICtrl : public UIBase {
 public:
  static void describe(Fields<LanguageUICtrl>& f);
  void OnInit() override;
  void OnLanguageChange() override;

 private:
  Ref<Object> LanguageOne, languageLayoutGroup;  // the first is copied into the second for each language
  Ref<ButtonCtrl> CloseButton, ShadowButton;     // the latter is all that lies beside the card
  std::vector<Ref<LanguageOneCtrl>> rows;
};

}  // namespace game
