/*
 * Lays the marks, the rim and the mask of one step over its target and watches for whatever ends
 * the step. The owner first adds the marks and sets OnSkipGuide, then calls RefreshUI, which ties
 * everything to the target. From then on the mask's callbacks, the target's buttons, the close
 * button, the frame timer and destruction all lead to End. End takes the handler out before
 * calling it, so only the first reason is reported.
 */
#include "game/ui/features/guide/guide_additional_ui.h"

#include "engine/ui/controls.h"
#include "game/framework/glog.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/widgets/mark.h"

namespace game {

namespace {

constexpr float SecOfAreaOutView_Max = 0.2f, Dim = 0.5f;
constexpr float RimWidth = 18, Air = 8;  // design units; Air is kept to the edges of the screen, since the rim breathes
constexpr float UsualThreshold = 10, NoDrags = 9999;  // pixels

AT_START(registerComponent<GuideAdditionalUI>("GuideAdditionalUI"));

}  // namespace

void GuideAdditionalUI::describe(Fields<GuideAdditionalUI>& f) {
  f.need(FIELDS(GuideAdditionalUI, ButtonClose, AreaMask, StyleNode, Rim));
}

void GuideAdditionalUI::created() { ButtonClose->onClick = Delegate<>::to<&GuideAdditionalUI::OnClickClose>(this); }

void GuideAdditionalUI::AddStyleUI(const GuideStyleData& style, const Object& pattern) {
  styleUIList_.emplace_back(style, copy(pattern, StyleNode.get()));
}

// Without dimming only the alpha drops to 0. The image stays active, since RefreshUI may still
// have it take touches.
void GuideAdditionalUI::SetShowGrayMask(bool on) {
  Rim->object().setActive(on);
  UIAssistant::SetAlpha(*AreaMask->object().get<Image>(), on ? Dim : 0);
}

// Keeps a pointer to the step, which must outlive this display. Step and target are set first
// because ListenToTarget and LockScrolls read them, and the mask's callbacks are in place before
// CalcClickRect has it work out the area.
void GuideAdditionalUI::RefreshUI(const GuideData& step, Rect& target) {
  curGuide_ = &step;
  target_ = &target.object();
  object().get<MarkedPage>()->First = target_;
  AreaMask->TargetArea = &target;
  AreaMask->OnTargetPosChange = Delegate<>::to<&GuideAdditionalUI::OnTargetPosChanged>(this);
  AreaMask->OnAreaOutOfView = Delegate<>::to<&GuideAdditionalUI::OnTargetOutOfView>(this);
  AreaMask->OnHideInHierarchy = Delegate<>::to<&GuideAdditionalUI::OnTargetHidden>(this);
  AreaMask->object().get<Image>()->touch = step.GuideFullScreen;
  ListenToTarget(true);
  if (step.AutoLockScroll) LockScrolls();
  object().setActive(true);
  AreaMask->CalcClickRect();
}

void GuideAdditionalUI::frame(float dt) {
  if (!AreaMask->IsAreaOutOfView) return;
  outOfViewTime_ += dt;
  if (outOfViewTime_ >= SecOfAreaOutView_Max) End(GuideEndReason::TargetOutOfScreen);
}

// Undoes what RefreshUI did to the target and the lists around it. If the step has already ended,
// or the owner has removed its handler, End has nobody left to tell.
void GuideAdditionalUI::destroyed() {
  if (!curGuide_) return;  // it is the template
  ListenToTarget(false);
  if (curGuide_->AutoLockScroll) UnlockScrolls();
  End(GuideEndReason::AdditionalUIDestroy);
}

// ---- the target

void GuideAdditionalUI::OnTargetPosChanged() {
  const vec4 hole = AreaMask->AreaRect;
  outOfViewTime_ = 0;
  StyleNode->setActive(true);
  const vec4 screen = StyleNode->parent()->rect()->area();
  // The rim reaches 9 units beyond the hole. A hole at (100, 200) of 80 by 60 gives low (91, 191)
  // and high (189, 269), so a rim of 98 by 78 around (140, 230). For a hole at x = 0, low.x is 8
  // instead of -9.
  const vec2 low = max(vec2(hole) - RimWidth / 2, vec2(Air));
  const vec2 high = min(vec2(hole) + vec2(hole.z, hole.w) + RimWidth / 2, vec2(screen.z, screen.w) - Air);
  Rim->setAnchored((low + high) / 2.f);
  Rim->setSizeDelta(high - low);
  for (GuideStyle& style : styleUIList_) style.ApplyLayout(hole);
}

void GuideAdditionalUI::OnTargetOutOfView() {
  // Logs and hides once per departure; OnTargetPosChanged shows the marks again.
  if (!StyleNode->activeSelf()) return;
  GLog::Log("[Guide] the target has left the screen");
  StyleNode->setActive(false);
}

void GuideAdditionalUI::ListenToTarget(bool on) {  // in addition to its own handlers
  if (!target_) return;
  const auto pressed = Delegate<>::to<&GuideAdditionalUI::OnTargetPressed>(this);
  const auto hear = [&](Calls<>& calls) {
    // Removing before adding keeps a single subscription, even if the step lists the same way
    // twice.
    calls -= pressed;
    if (on) calls += pressed;
  };
  ButtonCtrl* button = target_->below<ButtonCtrl>();
  Button* plain = target_->below<Button>();
  for (const GuideCompleteData& way : curGuide_->CompleteList) {
    if (way.GuideKind == GuideCompleteKind::ButtonClick && plain) hear(plain->onClick);
    if (!button) continue;
    if (way.GuideKind == GuideCompleteKind::ButtonClick) hear(button->onClick);
    if (way.GuideKind == GuideCompleteKind::ButtonDown) hear(button->onDown);
    if (way.GuideKind == GuideCompleteKind::ButtonUp) hear(button->onExit);
  }
}

// ---- scroll views around the target

void GuideAdditionalUI::LockScrolls() {
  dragThreshold = NoDrags;
  for (Object* at = target_.get(); at; at = at->parent()) {
    Scroll* scroll = at->get<Scroll>();
    // Lists that are already off are left out, so that unlocking doesn't switch on a list that was
    // disabled for another reason.
    if (!scroll || !scroll->isEnabled()) continue;
    scroll->setEnabled(false);
    lockedScrolls_.emplace_back(scroll);
    GLog::Log("[Guide] locks the list {0}", at->name);
  }
}

void GuideAdditionalUI::UnlockScrolls() {
  dragThreshold = UsualThreshold;
  // The list is emptied as it is taken, so a second call enables nothing. A scroll view may have
  // been destroyed in the meantime, hence the check.
  for (const Ref<Scroll>& scroll : std::exchange(lockedScrolls_, {})) {
    if (!scroll) continue;
    scroll->setEnabled(true);
    GLog::Log("[Guide] unlocks the list {0}", scroll->object().name);
  }
}

}  // namespace game
