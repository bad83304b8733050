// A title with a line on each side: <use layout="UI/Common/UILineOne"/>. The lines get shorter as the title gets
// longer, so that the total width stays the same.
//
//   line->SetText(title);
#pragma once

#include "engine/text/text.h"
#include "game/engine.h"

namespace game {

class UILineCtrlOne : public Component {  // UI/Common/UILineOne
 public:
  static void describe(Fields<UILineCtrlOne>& f);
  void SetText(std::string_view value);
  void SetInterval(float gap);     // gap between text and lines
  void SetOutInterval(float gap);  // gap outside the lines
  void SetFontSize(float size);
  void SetColor(const Colour& colour) { text->colour = colour; }
  void SetY(float y) { object().rect()->setAnchored({0, y}); }
  void RefreshUI();

 protected:
  void firstFrame() override { RefreshUI(); }

 private:
  Ref<Rect> mParent, Image_Left, Image_Right;
  Ref<Text> text;
  float interval_ = 15, outInterval_ = 0;
};

class UILineCtrl : public Component {  // creates its own line; no layout uses it yet
 public:
  using Needs = Rect;
  static void describe(Fields<UILineCtrl>& f) { f.maybe(FIELDS(UILineCtrl, _one)); }
  UILineCtrlOne& Line();  // created at the first call
  void SetText(std::string_view value) { Line().SetText(value); }
  void SetInterval(float gap) { Line().SetInterval(gap); }
  void SetOutInterval(float gap) { Line().SetOutInterval(gap); }
  void SetFontSize(float size) { Line().SetFontSize(size); }
  void SetColor(const Colour& colour) { Line().SetColor(colour); }
  void SetY(float y) { object().rect()->setAnchored({0, y}); }

 private:
  Ref<UILineCtrlOne> _one;
};

}  // namespace game
