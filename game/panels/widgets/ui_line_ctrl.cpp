/*
 * Lays out a title between two lines so that text, gaps and lines fill the parent's width. Setters
 * that change a measure end in RefreshUI, which computes widths and positions anew; UILineCtrl
 * forwards to a line that it creates on demand.
 */
#include "game/panels/widgets/ui_line_ctrl.h"

#include "game/resources/ui_resource_creator.h"

namespace game {

namespace {

AT_START(registerComponent<UILineCtrlOne>("UILineCtrlOne") && registerComponent<UILineCtrl>("UILineCtrl"));

}  // namespace

void UILineCtrlOne::describe(Fields<UILineCtrlOne>& f) {
  f.need(FIELDS(UILineCtrlOne, mParent, text, Image_Left, Image_Right));
}

void UILineCtrlOne::SetText(std::string_view value) {
  text->set(value);
  RefreshUI();
}
void UILineCtrlOne::SetInterval(float gap) {
  interval_ = gap;
  RefreshUI();
}
void UILineCtrlOne::SetOutInterval(float gap) {
  outInterval_ = gap;
  RefreshUI();
}
void UILineCtrlOne::SetFontSize(float size) {
  text->size = size;
  RefreshUI();
}

void UILineCtrlOne::RefreshUI() {
  const float width = mParent->area().z, words = text->preferred().x;
  // With width 600, words 200 and gaps 15 and 0, each line is 185 wide and sits 207.5 from the
  // middle. A title that is too long gives lines of width 0, not a negative one.
  const float line = std::max((width - words) / 2 - interval_ - outInterval_, 0.f);
  const float middle = words / 2 + interval_ + line / 2;
  Image_Left->setWidth(line);
  Image_Right->setWidth(line);
  Image_Left->setAnchored({-middle, 0});
  Image_Right->setAnchored({middle, 0});
}

UILineCtrlOne& UILineCtrl::Line() {
  if (!_one) _one = UIResourceCreator::CreateLineOne(&object());
  // The size is copied at each call, so a later change of this rect reaches the line with the next
  // setter that uses Line.
  Rect& line = *_one->object().rect();
  const vec4 own = object().rect()->area();
  line.setWidth(own.z);
  line.setHeight(own.w);
  return *_one;
}

}  // namespace game
