/*
 * Finds the target of the current step, puts a copy of Additional over it and acts on how the step
 * ends. OnShow starts ShowGuideAsync, which waits, searches and calls ShowStep. The copy then
 * reports to OnGuideEnd, which either finishes the step or closes the panel, and closing puts the
 * step on hold. At most one copy is in use, so OnShow and OnClose both stop the routine and drop
 * the copy.
 */
#include "game/ui/features/guide/guide_ui_panel.h"

#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/framework/glog.h"

namespace game {

namespace {

// Counts the first search too: three searches with two pauses, so up to a second after the step's
// own delay.
constexpr int Tries = 3;
constexpr float BetweenTries = 0.5f;  // seconds

AT_START(registerComponent<GuideUIPanelCtrl>("GuideUIPanelCtrl"));

}  // namespace

void GuideUIPanelCtrl::describe(Fields<GuideUIPanelCtrl>& f) {
  f.also<UIBase>().need(
      FIELDS(GuideUIPanelCtrl, StyleArrow, StyleHand, StyleCircel, BattleHand, BattleTips, TFTips, Additional));
}

// Also runs while the panel is open, on Guide_RefreshUI, so the previous step's routine and
// display must go first.
void GuideUIPanelCtrl::OnShow() {
  showing_.stop();
  DropAdditional();
  showingGuide_ = GuideManager::Instance().GetCurGuide();
  if (showingGuide_) {
    showing_ = start(ShowGuideAsync());
  } else {
    GLog::LogError("[Guide] the panel has opened without a step to show");
    CloseSelf();
  }
}

void GuideUIPanelCtrl::OnUpdate() {  // the target's panel has closed, but wasn't destroyed
  if (curAdditional_ && !curAdditional_->object().active()) OnGuideEnd(GuideEndReason::TargetLost);
}

void GuideUIPanelCtrl::OnClose() {
  showing_.stop();
  DropAdditional();
  GuidePanel::OnClose();
}

Routine GuideUIPanelCtrl::ShowGuideAsync() {
  const GuideData& step = *showingGuide_;
  co_await realSeconds(float(step.DelayMSec) / 1000);
  const auto find = [&] { return GuideManager::Instance().GetGuideTarget(step.GuideTargetName); };
  Object* target = find();
  // Waits only for a target that is missing or has no Rect. One that exists but is hidden ends the
  // loop and is put on hold below.
  for (int tries = 1; !(target && target->rect()) && tries < Tries; ++tries) {
    co_await realSeconds(BetweenTries);
    target = find();
  }
  if (target && target->rect() && target->activeSelf()) {
    ShowStep(*target->rect());
    co_return;
  }
  GLog::LogError(target && target->rect() ? "[Guide] step {0} is put on hold: its target {1} is hidden"
                                          : "[Guide] step {0} is put on hold: there is no target {1}",
                 step.ID, step.GuideTargetName);
  CloseSelf();
}

void GuideUIPanelCtrl::ShowStep(Rect& target) {
  curAdditional_ = copy(Additional->object(), &ParentFor(target.object())).get<GuideAdditionalUI>();
  curAdditional_->object().name = "Guide_Additional";
  bool isDim = false;
  for (const GuideStyleData& style : showingGuide_->Styles) {
    // A kind without a pattern adds no mark. GrayMask is one of these and only dims the screen.
    if (const Object* pattern = PatternOf(style.StyleKind)) curAdditional_->AddStyleUI(style, *pattern);
    isDim = isDim || style.StyleKind == GuideStyleKind::GrayMask;
  }
  curAdditional_->SetShowGrayMask(isDim);
  // Set before RefreshUI, because the callbacks that RefreshUI installs report through it. The
  // marks are added earlier too, so that the first layout includes them.
  curAdditional_->OnSkipGuide = Delegate<GuideEndReason>::to<&GuideUIPanelCtrl::OnGuideEnd>(this);
  EventManager::Dispatcher().PushEvent(EventType::Guide_GuideUIActive, showingGuide_->ID);
  curAdditional_->RefreshUI(*showingGuide_, target);
  Track("SHOW");
}

// With a ViewOrder of -1 the display becomes a sibling of the target's outermost panel. Otherwise
// it goes beside this panel, and the front canvas takes the step's order, unless the target is in
// no panel at all.
Object& GuideUIPanelCtrl::ParentFor(const Object& target) {
  const UIBase* owner = nullptr;  // the outermost panel that contains the target
  for (const Object* at = &target; at; at = at->parent()) {
    // Doesn't stop at the first panel: the last one found on the way up is the outermost.
    if (const UIBase* panel = at->get<UIBase>()) owner = panel;
  }
  if (owner && showingGuide_->ViewOrder == -1) return *owner->object().parent();
  if (owner) FrontCanvas()->order = showingGuide_->ViewOrder;
  return *object().parent();
}

const Object* GuideUIPanelCtrl::PatternOf(GuideStyleKind kind) const {
  switch (kind) {
    case GuideStyleKind::Arrow:
      return StyleArrow.get();
    case GuideStyleKind::Hand:
    case GuideStyleKind::HandDrag:
    case GuideStyleKind::HandDragOffset:
      return StyleHand.get();
    case GuideStyleKind::Circle:
      return StyleCircel.get();
    case GuideStyleKind::Tips:
      return TFTips.get();
    case GuideStyleKind::BattleHand:
      return BattleHand.get();
    case GuideStyleKind::BattleTips:
      return BattleTips.get();
    default:
      return nullptr;
  }
}

void GuideUIPanelCtrl::OnGuideEnd(GuideEndReason reason) {
  // Tracked first, since Finish clears showingGuide_, which Track reads.
  if (reason == GuideEndReason::GuideComplete) Track("CLICK");
  const bool isSkipped = reason == GuideEndReason::UserSkip;
  // A skip and a completion both finish the step. For the other reasons the panel just closes, and
  // the step can be shown again later.
  isSkipped || reason == GuideEndReason::GuideComplete ? Finish(isSkipped) : CloseSelf();
}

void GuideUIPanelCtrl::DropAdditional() {
  if (!curAdditional_) return;
  // Without this, destroying the copy would report AdditionalUIDestroy to OnGuideEnd and close the
  // panel, even when OnShow is only replacing the display.
  curAdditional_->OnSkipGuide = {};
  destroy(curAdditional_->object());
}

}  // namespace game
