/*
 * Collects the "AnimationRoot" rectangles below the chosen parents together with their heights at
 * rest, then builds one sequence that moves each up by JumpY and back. The sequence ends by
 * calling Start again, so the hops repeat in the same mode, and items added meanwhile join in the
 * next cycle.
 */
#include "game/spare/layout_items_animation.h"

namespace game {

namespace {

AT_START(registerComponent<LayoutItemsAnimation>("LayoutItemsAnimation"));

}  // namespace

void LayoutItemsAnimation::describe(Fields<LayoutItemsAnimation>& f) {
  f.maybe(FIELDS(LayoutItemsAnimation, AnimationParents))
      .value(FIELDS(LayoutItemsAnimation, IgnoreTimeScale, PlayOnStart, JumpY, JumpUpTime, JumpDownTime,
                    JumpFinishInterval, JumpInterval));
}

void LayoutItemsAnimation::created() {
  for (const Ref<Object>& parent : AnimationParents) AddAnimationData(*parent);
  if (AnimationParents.empty()) AddAnimationData(object());
}

void LayoutItemsAnimation::firstFrame() {
  if (PlayOnStart) Play();
}

void LayoutItemsAnimation::AddAnimationData(const Object& parent) {
  for (int i = 0; i < parent.childCount(); ++i) {
    const Object* root = parent.child(i).find("AnimationRoot");
    // The height is read once, here, so the item must be at rest when it is added. Children
    // without such a rectangle are skipped.
    if (root && root->rect()) data_.push_back({root->rect(), root->rect()->anchored().y});
  }
}

void LayoutItemsAnimation::Start(bool asWave) {
  // Only one sequence may move the items. The targets are computed from the stored rest, so
  // stopping in mid-jump doesn't shift them for good.
  killTweens(this);
  if (data_.empty()) return;
  Sequence hops = sequence();
  float at = 0;
  for (const auto& [item, rest] : data_) {
    const float falls = at + (asWave ? JumpDownTime : JumpUpTime);
    hops.insert(at, moveAnchoredY(item, rest + JumpY, JumpUpTime));
    hops.insert(falls, moveAnchoredY(item, rest, JumpDownTime));
    // With the default times, items start at 0, 0.24 and 0.48 seconds in a row, but at 0, 0.08 and
    // 0.16 in a wave, where neighbours overlap.
    at = asWave ? at + JumpInterval : falls + JumpDownTime;
  }
  // The action runs before the pause between cycles, not after it.
  hops.call(Delegate<>::with(this, [this] { OnAnimationFinishAction(); })).wait(JumpFinishInterval);
  hops.call(Delegate<>::with(this, [this, asWave] { Start(asWave); })).target(this);
  if (IgnoreTimeScale) hops.real();
}

}  // namespace game
