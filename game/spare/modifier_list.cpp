/*
 * Fills a scrolling list with one copy of the template per id and, with IfAutoScale, shrinks it to
 * fit the visible height. SetModifiers replaces the items and starts Fit, which waits for the
 * layout, scales the root, lets each item adjust its text's box, and then fades the list in.
 */
#include "game/spare/modifier_list.h"

#include "engine/app/frame.h"
#include "game/framework/game_tools.h"

namespace game {

namespace {

constexpr float Unseen = 0.0001f;

AT_START(registerComponent<ModifierItemCtrl>("ModifierItemCtrl") &&
         registerComponent<AutoScaleModifierCtrl>("AutoScaleModifierCtrl"));

}  // namespace

void ModifierItemCtrl::describe(Fields<ModifierItemCtrl>& f) {
  f.need(FIELDS(ModifierItemCtrl, Desc)).maybe(FIELDS(ModifierItemCtrl, Icon));
}

void ModifierItemCtrl::UpdateByScale(float scale) {
  // Dividing by the scale offsets the shrinking of the root: at 0.5 the box becomes twice as
  // large. The lower limit of 0.1 caps this at ten times and prevents a division by 0.
  Desc->object().rect()->setSizeDelta(size_ / std::max(scale, 0.1f));
}

void AutoScaleModifierCtrl::describe(Fields<AutoScaleModifierCtrl>& f) {
  f.need(FIELDS(AutoScaleModifierCtrl, Root, Templete, ScrollCtrl, Content, AlphaCanvas))
      .value(FIELDS(AutoScaleModifierCtrl, IfAutoScale, MaxSizeY, FadeTime));
}

bool AutoScaleModifierCtrl::SetModifiers(const std::vector<int>& ids) {
  destroyChildren(Root->object());
  itemList_.clear();
  // Hidden until Fit has scaled the items, or else they would be seen at full size first.
  AlphaCanvas->alpha = IfAutoScale ? Unseen : 1;
  ScrollCtrl->object().setActive(!ids.empty());
  for (size_t i = 0; i < ids.size(); ++i) {
    Object& item = copy(Templete->object(), &Root->object());
    item.setActive(true);
    itemList_.push_back(item.get<ModifierItemCtrl>());
  }
  // A routine from an earlier call would go on changing the same scale and alpha.
  fit_.stop();
  if (IfAutoScale && !ids.empty()) fit_ = start(Fit());
  return !ids.empty();
}

Routine AutoScaleModifierCtrl::Fit() {
  AlphaCanvas->alpha = Unseen;
  co_await nextFrame();
  co_await endOfFrame();  // all sizes are known then
  const float visible = std::max(ScrollCtrl->object().rect()->area().w, 1.f);
  const float content = std::max(ScrollCtrl->content->area().w, 1.f);
  const float shown = MaxSizeY > 0 ? std::min(content, MaxSizeY) : content;
  // With 600 visible, a content of 1000 and a MaxSizeY of 800, the scale is 600 / 800 = 0.75.
  // Short lists are never enlarged.
  const float scale = std::min(visible / shown, 1.f);
  Root->object().setScale(vec3(scale));
  for (const Ref<ModifierItemCtrl>& item : itemList_) item->UpdateByScale(scale);
  // Content beyond MaxSizeY still doesn't fit after scaling, so there is something left to scroll
  // to.
  ScrollCtrl->elastic = shown < content;
  relayout(Content->object());
  for (float time = 0; time <= FadeTime;) {
    time += now().realDt;
    AlphaCanvas->alpha = std::min(time, 1.f);
    co_await nextFrame();
  }
}

}  // namespace game
