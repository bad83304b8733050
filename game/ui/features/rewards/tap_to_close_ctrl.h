// "Close" or "Go on": a blinking text with a button as large as the screen. Used at the end of results and rewards.
#pragma once

#include "game/panels/widgets/button_ctrl.h"

namespace game {

class TapToCloseCtrl : public Component {
 public:
  static void describe(Fields<TapToCloseCtrl>& f);
  Calls<> OnClose;
  void Show(bool show);
  void SetLanguage(std::string_view key) { Text_Content->setKey(key); }

 protected:
  void created() override;
  void enabled() override;
  void disabled() override;

 private:
  Ref<Object> child;  // contains everything
  Ref<ButtonCtrl> Button_Close;
  Ref<Text> Text_Content;
  std::string languageKey = "TapToClose";
};

}  // namespace game
