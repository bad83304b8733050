// The button that all panels use.
//
//   ButtonOk->onClick = Delegate<>::to<&MailPanel::Claim>(this);
//
// onClick is called two frames after the finger was lifted from the button, unless it has dragged a list, and at most
// once in half a second, so that nothing is opened or paid twice. It isn't called if the button is gone or covered by
// then: if two buttons are pressed together, only the first one counts. Buttons bring their own clips. A disabled
// button is grey and shakes when pressed.
#pragma once

#include "engine/anim/clips.h"
#include "engine/text/text.h"
#include "engine/ui/pointer.h"
#include "game/panels/gold_text_ctrl.h"

namespace game {

enum class SoundButtonType { eNone = 0, eButton_Small = 2, eButton_Big = 3 };  // rows of the Sound table
enum class ButtonType { ButtonCtrl_Scale = 0, ButtonCtrl_Static = 100 };       // ButtonCtrl_Static has no clips

class ButtonCtrl : public Component, public Presses, public Hovers {
 public:
  using Needs = Rect;
  static void describe(Fields<ButtonCtrl>& f);

  Calls<> onClick, onDown;
  Calls<> onExit;     // the finger that pressed it has left it or was lifted
  Calls<> onDisable;  // it was pressed while disabled

  bool IsEnable() const { return isEnabled_; }
  virtual void SetEnable(bool value);
  void SetAnimEnable(bool value) { animEnable_ = value; }  // false: no animation while disabled
  void SetGray(bool gray);

  void down(Pointer& pointer) override;
  void up(Pointer& pointer) override;
  void enter(Pointer& pointer) override;
  void exit(Pointer& pointer) override;

 protected:
  void created() override;
  void enabled() override;
  void disabled() override;

 private:
  struct Label {
    Ref<Text> text;
    Colour colour;  // from the layout
    TextLook look;
  };
  void AddClip();
  void PlayDown();
  void PlayUp();
  void Sink(bool onLip);
  bool IsClickValid();
  vec2 middle() const;  // in pixels
  bool isReached(vec2 screen) const;
  static Routine startI(Ref<ButtonCtrl> button, Calls<> handler, vec2 touched);

  SoundButtonType Button_Sound = SoundButtonType::eButton_Big;
  ButtonType mType = ButtonType::ButtonCtrl_Scale;
  bool IfSkipClickValid = false;  // allows clicks at any rate

  Ref<Clips> ani_;
  std::vector<Ref<Image>> images_;
  std::vector<Label> texts_;
  Picture frame_;  // its normal picture, while it is pressed
  bool isInit_ = false, isEnabled_ = true, animEnable_ = true;
  bool isDown_ = false, isEntered_ = false;
  double clickTime_ = -1;
};
bool readValue(std::string_view text, SoundButtonType& sound);  // none, small, big
bool readValue(std::string_view text, ButtonType& type);        // scale, static

class ButtonGoldCtrl : public ButtonCtrl {  // the price is red if the player has less
 public:
  static void describe(Fields<ButtonGoldCtrl>& f);
  void SetGold(int amount);
  void SetCurrency(CurrencyType type);
  void SetCanRed(bool value) { canRed = value; }
  void SetEnable(bool value) override;

 private:
  void RefreshRed();

  Ref<GoldTextCtrl> mGoldCtrl;
  bool canRed = true;
};

}  // namespace game
