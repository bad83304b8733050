/*
 * Connects the icons' buttons to their handlers and gives one material to several pictures. Both
 * components are registered by name at the start, and their methods use the references that
 * describe lists.
 */
#include "game/spare/daily_widgets.h"

#include "game/framework/glog.h"

namespace game {

namespace {

AT_START(registerComponent<DailyModeIconCtrl>("DailyModeIconCtrl") &&
         registerComponent<DailyModifierCtrl>("DailyModifierCtrl"));

}  // namespace

void DailyModeIconCtrl::describe(Fields<DailyModeIconCtrl>& f) {
  f.need(FIELDS(DailyModeIconCtrl, Anim, Btn, Bg, SwordCenter)).maybe(FIELDS(DailyModeIconCtrl, SwordPart));
}

void DailyModeIconCtrl::SetData(int index, std::function<void(int)> onClick) {
  ModeIndex = index;
  // The handler reads ModeIndex when the button is clicked, so a later change of it changes what
  // onClick gets. An empty onClick is ignored.
  Btn->onClick = Delegate<>::with(this, [this, onClick = std::move(onClick)] {
    if (onClick) onClick(ModeIndex);
  });
}

void DailyModeIconCtrl::SetMat(std::string_view material) {
  for (Image* picture : {Bg.get(), SwordCenter.get()}) picture->setMaterial(material);
  for (const Ref<Image>& part : SwordPart) part->setMaterial(material);
}

void DailyModifierCtrl::describe(Fields<DailyModifierCtrl>& f) {
  f.need(FIELDS(DailyModifierCtrl, ModifierBtn, ModifierIcon));
}

void DailyModifierCtrl::created() {
  ModifierBtn->onClick = Delegate<>::with(this, [] { GLog::LogError("No tips!"); });
}

bool DailyModifierCtrl::TryGetTipString(std::string& title, std::string& text) const {
  // Both are emptied, so a caller that reuses its strings doesn't keep an old tip.
  title = text = "";
  return false;
}

}  // namespace game
