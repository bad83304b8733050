// A title with a line on each side, which become shorter as the title grows: <use layout="UI/Common/UILineOne"/>, as
// wide as all of it may be.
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
  void SetInterval(float gap);     // between the text and the lines
  void SetOutInterval(float gap);  // beyond the lines
  void SetFontSize(float size);
  void SetColor(const Colour& colour) { text->colour = colour; }
  void SetY(float y) { object().rect()->setAnchored({0, y}); }
  void RefreshUI();

 protected:
  void firstFrame() override { RefreshUI(); }

 private:
  Ref<Rect> mParent, Image_Left, Image_Right;
  Ref<Text> text;
  float m_interval = 15, m_outInterval = 0;
};

class UILineCtrl : public Component {  // makes its own line; no layout has one yet
 public:
  using Needs = Rect;
  static void describe(Fields<UILineCtrl>& f) { f.maybe(FIELDS(UILineCtrl, _one)); }
  UILineCtrlOne& Line();  // made at the first call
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
