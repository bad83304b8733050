// Asks once whether the player agrees to how his data are treated; there is no other way on. The start waits for it on
// the loading screen, when the operators want it asked. Whoever needs the answer later opens the window.
#pragma once

#include "game/ui/framework/ui_base.h"
#include "game/ui/widgets/button_ctrl.h"

namespace game {

class GDPR_Root : public Component {  // hides itself when he has agreed
 public:
  static void describe(Fields<GDPR_Root>& f);
  Calls<> OnAgree;

 protected:
  void created() override;

 private:
  void OnAgreeClick();
  void Read(std::string_view page);
  Ref<ButtonCtrl> AgreeBtn, GdprDescBtn1, GdprDescBtn2;
  Ref<Text> Address;  // of the page that he wants to read, in case no browser comes up
};

class AskGDPRUIPanel : public UIBase {
 public:
  static void describe(Fields<AskGDPRUIPanel>& f);
  void OnInit() override;
  void OnShow() override;

 private:
  Ref<GDPR_Root> Card;
};

}  // namespace game
