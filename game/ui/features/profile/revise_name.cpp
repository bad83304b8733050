/*
 * Lets the player edit a name and hands it to the opener's callback; confirming neither stores the
 * name nor closes the panel. OnShow() takes over the data first, since the price, the text and the
 * button depend on it. After that, each change of the text is cut to the limit and then checked,
 * and the check decides whether the button can be used.
 */
#include "game/ui/features/profile/revise_name.h"

#include "engine/ui/controls.h"
#include "game/panels/gold_text_ctrl.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

namespace {

class ReviseNameUIPanel : public UIBase {
 public:
  static void describe(Fields<ReviseNameUIPanel>& f) {
    f.also<UIBase>()
        .need(FIELDS(ReviseNameUIPanel, SureButton, CloseButton, MaskButton, TipsText, GoldText, Name))
        .value(FIELDS(ReviseNameUIPanel, Character_Limit));
  }

  void OnInit() override {
    CloseButton->onClick = MaskButton->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    SureButton->onClick = Delegate<>::with(this, [this] { data_.onConfirm(Name->text); });
    Name->onChange = Delegate<std::string>::with(this, [this](const std::string&) {
      KeepWithinLimit();
      Check();
    });
  }
  void OnShow() override {
    if (const auto* given = Data<ReviseNameData>()) data_ = *given;
    GoldText->object().setActive(data_.cost > 0);
    GoldText->SetValue(data_.cost);
    TipsText->setActive(data_.cost <= 0);
    Name->text = data_.currentName;
    Name->focus();
    Check();
  }

 private:
  void KeepWithinLimit() {
    std::string name = Name->text;
    if (name.size() <= size_t(Character_Limit)) return;
    // Steps back over bytes inside a character. With a limit of 4, "ab" and a character of three
    // bytes become "ab": the bytes at 4 and 3 continue that character, and 2 is its start.
    size_t end = size_t(Character_Limit);
    while ((name[end] & 0xC0) == 0x80) --end;  // never cuts a character
    name.resize(end);
    Name->text = name;
  }
  void Check() {  // a name of blanks only is invalid
    const std::string& name = Name->text;
    // Without a callback the button stays disabled, so it can't call an empty function.
    SureButton->SetEnable(data_.onConfirm && name.find_first_not_of(' ') != name.npos);
  }

  Ref<ButtonCtrl> SureButton, CloseButton, MaskButton;
  Ref<Object> TipsText;
  Ref<GoldTextCtrl> GoldText;
  Ref<Input> Name;
  int Character_Limit = 0;  // in bytes: a Latin letter has one, most others two or three
  ReviseNameData data_;
};

AT_START(registerComponent<ReviseNameUIPanel>("ReviseNameUIPanel"));

}  // namespace
}  // namespace game
