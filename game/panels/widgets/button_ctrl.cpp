/*
 * Turns pointer events into clicks and shows the button's state. The pointer methods keep two
 * flags, whether the press began here and whether the finger is over the button; a click needs
 * both, and then waits in startI before the handler runs. The look has two independent parts: Sink
 * swaps the picture while pressed, SetGray recolours images and labels. ButtonGoldCtrl adds a
 * price that follows the enabled state.
 */
#include "game/panels/widgets/button_ctrl.h"

#include "engine/app/frame.h"
#include "engine/ui/canvas.h"
#include "game/framework/game_tools.h"
#include "game/panels/ui_assistant.h"
#include "game/sound/sound_manager.h"

namespace game {

namespace {

constexpr double ButtonClickInterval = 0.5;  // seconds
const std::string clips = "UI/Common/Button/Animation/";

// The picture of the same frame when pressed, if there is one: "UICommon_Button_Blue_Down".
Picture pressedForm(const Picture& frame) {
  if (!frame.atlas) return {};
  const auto& sprites = frame.atlas->sprites;
  const auto up =
      std::find_if(sprites.begin(), sprites.end(), [&](const auto& named) { return &named.second == frame.sprite; });
  const auto down = up == sprites.end() ? up : sprites.find(up->first + "_Down");
  return down == sprites.end() ? Picture() : Picture{frame.atlas, &down->second, nullptr};
}

AT_START(registerComponent<ButtonCtrl>("ButtonCtrl") && registerComponent<ButtonGoldCtrl>("ButtonGoldCtrl"));

}  // namespace

bool readValue(std::string_view text, SoundButtonType& sound) {
  // A name's position is its enum value: small is 2 and big is 3, and the empty name fills the
  // unused 1.
  return readName(text, sound, {"none", "", "small", "big"});
}
bool readValue(std::string_view text, ButtonType& type) {
  if (text == "static") type = ButtonType::ButtonCtrl_Static;
  return text == "static" || text == "scale";
}

void ButtonCtrl::describe(Fields<ButtonCtrl>& f) { f.value(FIELDS(ButtonCtrl, Button_Sound, mType, IfSkipClickValid)); }

void ButtonCtrl::created() {
  isInit_ = true;
  AddClip();
  for (Image* image : object().allBelow<Image>()) {
    // SetGray(false) sets an empty material, which would wipe out an image's own one, so such
    // images are left out.
    if (!image->material()) images_.push_back(image);
  }
  for (Text* text : object().allBelow<Text>()) texts_.push_back({text, text->colour, text->look});
  // SetGray does nothing before isInit_ is set, so a button that was disabled earlier turns grey
  // here.
  if (!isEnabled_) SetGray(true);
}

void ButtonCtrl::AddClip() {
  if (mType == ButtonType::ButtonCtrl_Static) return;
  ani_ = &GameTools::GetOrAddComponent<Clips>(object());
  ani_->time = Pace::Real;
  ani_->setGraph(clips + "ButtonCommonAniCtrl");
  ani_->replace("ButtonCtrl_Scale_Down", clips + "ButtonAnimation_Scale_Down");
  ani_->replace("ButtonCtrl_Scale_Up", clips + "ButtonAnimation_Scale_Up");
  ani_->replace("ButtonCtrl_Disable", clips + "ButtonAnimation_Disable");
}

void ButtonCtrl::enabled() {
  if (ani_ && isEnabled_) ani_->play("ButtonCtrl_Up", {}, 1);
}
void ButtonCtrl::disabled() {
  isDown_ = isEntered_ = false;
  Sink(false);
}

// ---- input

void ButtonCtrl::down(Pointer&) {
  isDown_ = true;
  onDown();
  PlayDown();
}

void ButtonCtrl::enter(Pointer&) {
  isEntered_ = true;
  if (isDown_) PlayDown();
}

void ButtonCtrl::exit(Pointer&) {
  isEntered_ = false;
  if (!isDown_) return;
  onExit();
  PlayUp();
}

void ButtonCtrl::up(Pointer& pointer) {
  const bool pressed = std::exchange(isDown_, false);
  if (!pressed || !isEntered_) return;
  onExit();
  PlayUp();
  if (!isEnabled_ || pointer.dragging) return;
  if (Button_Sound != SoundButtonType::eNone) SoundManager::Instance().PlayUI(int(Button_Sound));
  if (onClick && IsClickValid()) start(startI(this, onClick, pointer.at));
}

bool ButtonCtrl::IsClickValid() {
  if (IfSkipClickValid) return true;
  // With clicks at 10.0, 10.3 and 10.5 s, the second is refused and doesn't restart the interval,
  // so the third, exactly 0.5 after the first, counts. The initial −1 lets a click at time 0 pass.
  if (now().realTime - clickTime_ < ButtonClickInterval) return false;
  clickTime_ = now().realTime;
  return true;
}

vec2 ButtonCtrl::middle() const {
  const auto corners = object().rect()->corners();
  return toScreen(vec2(corners[0] + corners[2]) * 0.5f);
}

bool ButtonCtrl::isReached(vec2 screen) const {
  // The hit may be a label or image inside the button, so its parents are searched too.
  const Object* touched = hit(screen);
  while (touched && touched != &object()) touched = touched->parent();
  return touched;
}

// Everything is passed by value, since the caller's variables may be gone when the coroutine
// resumes; the Ref turns null if the button is destroyed.
Routine ButtonCtrl::startI(Ref<ButtonCtrl> button, Calls<> handler, vec2 touched) {
  co_await nextFrame();
  co_await nextFrame();
  if (button && (button->isReached(touched) || button->isReached(button->middle()))) handler();  // it may have moved
}

// ---- appearance

void ButtonCtrl::PlayDown() {
  if (!ani_) return;
  if (isEnabled_) {
    ani_->play("ButtonCtrl_Down");
    Sink(true);
  } else if (animEnable_) {
    ani_->play("ButtonCtrl_Disable");
    onDisable();
  }
}

void ButtonCtrl::PlayUp() {
  Sink(false);
  if (ani_ && isEnabled_) ani_->play("ButtonCtrl_Up");
}

void ButtonCtrl::Sink(bool onLip) {
  Image* frame = object().get<Image>();
  // A filled frame_ means that the pressed picture is showing. Without this test, a second
  // Sink(false) would set an empty picture.
  if (!frame || onLip == bool(frame_)) return;
  if (!onLip) return frame->setSprite(std::exchange(frame_, {}));
  const Picture pressed = pressedForm(frame->picture());
  if (!pressed) return;
  frame_ = frame->picture();
  frame->setSprite(pressed);
}

void ButtonCtrl::SetEnable(bool value) {
  if (isEnabled_ == value) return;
  isEnabled_ = value;
  SetGray(!value);
}

void ButtonCtrl::SetGray(bool gray) {
  if (!isInit_) return;
  for (const Ref<Image>& image : images_) {
    if (image) image->setMaterial(gray ? "grey" : "");
  }
  // Labels go back to the values recorded in created(), so a colour set on them later is lost at
  // the next call.
  for (const Label& label : texts_) {
    if (!label.text) continue;
    label.text->colour = gray ? Colour() : label.colour;
    label.text->look = gray ? UIAssistant::OnBlack(label.look) : label.look;
  }
}

// ---- buttons with a price

void ButtonGoldCtrl::describe(Fields<ButtonGoldCtrl>& f) {
  f.also<ButtonCtrl>().maybe(FIELDS(ButtonGoldCtrl, mGoldCtrl)).value(FIELDS(ButtonGoldCtrl, canRed));
}

void ButtonGoldCtrl::SetGold(int amount) {
  if (mGoldCtrl) mGoldCtrl->SetValue(amount);
  RefreshRed();
}
void ButtonGoldCtrl::SetCurrency(CurrencyType type) {
  if (mGoldCtrl) mGoldCtrl->SetCurrencyType(type);
}
void ButtonGoldCtrl::SetEnable(bool value) {
  ButtonCtrl::SetEnable(value);
  RefreshRed();
}
// The price only hears of the enabled state while canRed is set. SetCanRed doesn't call this, so
// its change takes effect at the next SetGold or SetEnable.
void ButtonGoldCtrl::RefreshRed() {
  if (mGoldCtrl && canRed) mGoldCtrl->SetButtonEnable(IsEnable());
}

}  // namespace game
