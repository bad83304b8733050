// Small widgets for pages. Only FrontEventCtrl, TextPageCtrl and ToggleCtrl are used yet.
#pragma once

#include <functional>

#include "engine/anim/clips.h"
#include "engine/text/text.h"
#include "engine/ui/pointer.h"
#include "game/engine.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

class ImageWithTextCtrl : public Component {  // an icon and a text, centred together
 public:
  static void describe(Fields<ImageWithTextCtrl>& f);
  void SetIcon(const Picture& icon) { iconImage->setSprite(icon); }
  void SetText(std::string_view text);
  void SetInterval(float gap);
  void SetColor(const Colour& colour) { descText->colour = colour; }

 private:
  void Arrange();
  Ref<Image> iconImage;
  Ref<Text> descText;
  float interval = 0, offsetX = 0;
  bool ifImageFront = true;
};

class FrontEventCtrl : public Component {  // pops in when it is activated
 public:
  using Needs = Rect;
  void Play(bool show);

 protected:
  void enabled() override { Play(true); }
};

class TextPageCtrl : public Component {  // UI/Common/TextPage: visible from its activation until the player closes it
 public:
  static void describe(Fields<TextPageCtrl>& f) { f.need(FIELDS(TextPageCtrl, Closers)); }

 protected:
  void created() override;

 private:
  std::vector<Ref<ButtonCtrl>> Closers;
};

// One of several options. A tap turns it on; its page must turn the others off.
class ToggleCtrl : public Component, public Clicks {
 public:
  static void describe(Fields<ToggleCtrl>& f);
  void Init(bool on, std::string_view activeKey, std::string_view inactiveKey, std::function<void()> onTurnedOn);
  void Toggle();
  void TriInActive();  // turns it off if it is on
  void click(Pointer&) override;

 private:
  void Refresh();
  Ref<Object> ActiveRoot, InActiveRoot;  // visible while it is on, or off
  Ref<Text> activeText, inActiveText;
  std::function<void()> onTurnedOn_;
  bool on_ = false;
};

class HorizontalTextSizeCtrl : public Component {  // as wide as its text, until it has reached the limit
 public:
  using Needs = Text;
  static void describe(Fields<HorizontalTextSizeCtrl>& f);
  void CheckIfOutOfMaxSize();

 protected:
  void firstFrame() override { CheckIfOutOfMaxSize(); }

 private:
  float MaxSizeDelta_X = 0;
};

class IconSiblingChanger : public Component {  // overlapping icons
 public:
  static void describe(Fields<IconSiblingChanger>& f) { f.maybe(FIELDS(IconSiblingChanger, TransList)); }
  void SetAsFront(int index);  // if the index doesn't exist, all are reordered, so that the last one is on top

 private:
  std::vector<Ref<Object>> TransList;
};

}  // namespace game
