/*
 * Supplies the behaviour of small page widgets, which are registered by name at start so that they
 * can be created as components. They share no state: what a widget remembers, such as whether a
 * toggle is on, is in its own fields. Setters change a field or a child and then bring the visible
 * parts in line through a private step such as Arrange or Refresh. FrontEventCtrl and
 * HorizontalTextSizeCtrl also act by themselves, from the enabled and firstFrame hooks.
 */
#include "game/panels/widgets/common_widgets.h"

#include "game/framework/game_tools.h"

namespace game {

namespace {

float widthOf(const Component& part) { return part.object().rect()->area().z; }

AT_START(registerComponent<ImageWithTextCtrl>("ImageWithTextCtrl") &&
         registerComponent<FrontEventCtrl>("FrontEventCtrl") && registerComponent<ToggleCtrl>("ToggleCtrl") &&
         registerComponent<TextPageCtrl>("TextPageCtrl") &&
         registerComponent<HorizontalTextSizeCtrl>("HorizontalTextSizeCtrl") &&
         registerComponent<IconSiblingChanger>("IconSiblingChanger"));

}  // namespace

void TextPageCtrl::created() {
  for (const Ref<ButtonCtrl>& closer : Closers) {
    closer->onClick = Delegate<>::with(this, [this] { object().setActive(false); });
  }
}

// ---- an icon and a text

void ImageWithTextCtrl::describe(Fields<ImageWithTextCtrl>& f) {
  f.need(FIELDS(ImageWithTextCtrl, iconImage, descText))
      .value(FIELDS(ImageWithTextCtrl, interval, offsetX, ifImageFront));
}

void ImageWithTextCtrl::SetText(std::string_view text) {
  descText->set(text);
  Arrange();
}

void ImageWithTextCtrl::SetInterval(float gap) {
  interval = gap;
  Arrange();
}

// The text is at the left of its rectangle, which may be wider than the text.
void ImageWithTextCtrl::Arrange() {
  // With an icon of 40, a text of 100 and a gap of 10, half is 75. An icon in front is centred at
  // −55 and the text starts at −25, so both together span −75 to 75. If the icon comes last, side
  // mirrors its place to 55 and the text starts at −75.
  const float icon = widthOf(*iconImage), text = descText->preferred().x, half = (icon + text + interval) / 2;
  const float side = ifImageFront ? 1 : -1;
  iconImage->object().rect()->setAnchoredX(side * (offsetX - half + icon / 2));
  const float first = ifImageFront ? icon + interval : 0;
  // The text rectangle is placed by its centre, so half of its real width is added to the left
  // edge, not half of the preferred width.
  descText->object().rect()->setAnchoredX(side * offsetX - half + first + widthOf(*descText) / 2);
}

// ---- showing and hiding

void FrontEventCtrl::Play(bool show) {
  // The player is added at the first use, and later calls find it on the object again.
  Clips* clips = object().get<Clips>();
  if (!clips) {
    GameTools::GetOrAddComponent<Group>(object());
    clips = &object().add<Clips>();
    clips->time = Pace::Real;
    clips->setGraph("UI/Common/FrontEventCtrl");
  }
  clips->play(show ? "FrontEvent_Show" : "FrontEvent_Hide");
}

// ---- toggles

void ToggleCtrl::describe(Fields<ToggleCtrl>& f) {
  f.need(FIELDS(ToggleCtrl, ActiveRoot, InActiveRoot, activeText, inActiveText));
}

void ToggleCtrl::Init(bool on, std::string_view activeKey, std::string_view inactiveKey,
                      std::function<void()> onTurnedOn) {
  on_ = on;
  onTurnedOn_ = std::move(onTurnedOn);
  activeText->setKey(activeKey);
  inActiveText->setKey(inactiveKey);
  Refresh();
}

void ToggleCtrl::Toggle() {
  on_ = !on_;
  // The callback runs after on_ has changed but before Refresh. If it turns this toggle off again,
  // the last Refresh still shows the final state. Turning off calls nothing, and neither does
  // Init.
  if (on_ && onTurnedOn_) onTurnedOn_();
  Refresh();
}

void ToggleCtrl::Refresh() {
  ActiveRoot->setActive(on_);
  InActiveRoot->setActive(!on_);
}

void ToggleCtrl::click(Pointer&) {
  // A tap on an option that is already on does nothing, so a tap can't leave the group without a
  // choice.
  if (!on_) Toggle();
}

void ToggleCtrl::TriInActive() {
  if (on_) Toggle();
}

// ---- size and order

void HorizontalTextSizeCtrl::describe(Fields<HorizontalTextSizeCtrl>& f) {
  f.value(FIELDS(HorizontalTextSizeCtrl, MaxSizeDelta_X));
}

void HorizontalTextSizeCtrl::CheckIfOutOfMaxSize() {
  const bool hasRoom = widthOf(*this) < MaxSizeDelta_X;
  object().rect()->setWidth(hasRoom ? object().get<Text>()->preferred().x : MaxSizeDelta_X);
}

void IconSiblingChanger::SetAsFront(int index) {
  const auto raise = [](const Ref<Object>& one) {
    // The last sibling is drawn on top. Empty entries and objects without a parent are skipped.
    if (one && one->parent()) one->setSibling(one->parent()->childCount() - 1);
  };
  if (index >= 0 && index < int(TransList.size())) return raise(TransList[size_t(index)]);
  for (const Ref<Object>& one : TransList) raise(one);
}

}  // namespace game
