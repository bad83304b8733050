// The display for a step of the tutorial: the dark picture with a hole, the marks that point at the target, and a
// button to skip the tutorial. It reports once how the step has ended.
#pragma once

#include "engine/ui/scroll.h"
#include "game/ui/features/guide/guide_style.h"
#include "game/ui/features/guide/image_area_mask.h"

namespace game {

enum class GuideEndReason {
  GuideComplete = 1,
  TargetOutOfScreen,
  TargetLost,
  UserSkip = 90,
  AdditionalUIDestroy = 99  // its panel was destroyed
};

class GuideAdditionalUI : public Component {
 public:
  using Needs = Rect;
  static void describe(Fields<GuideAdditionalUI>& f);

  Delegate<GuideEndReason> OnSkipGuide;

  void AddStyleUI(const GuideStyleData& style, const Object& pattern);
  void SetShowGrayMask(bool on);
  void RefreshUI(const GuideData& step, Rect& target);  // also shows it

 protected:
  void created() override;
  void frame(float dt) override;
  void destroyed() override;

 private:
  void End(GuideEndReason reason) { std::exchange(OnSkipGuide, {})(reason); }
  void OnTargetPressed() { End(GuideEndReason::GuideComplete); }
  void OnClickClose() { End(GuideEndReason::UserSkip); }
  void OnTargetHidden() { End(GuideEndReason::TargetLost); }
  void OnTargetPosChanged();
  void OnTargetOutOfView();
  void ListenToTarget(bool on);
  void LockScrolls();
  void UnlockScrolls();

  Ref<ButtonCtrl> ButtonClose;
  Ref<ImageAreaMask> AreaMask;
  Ref<Object> StyleNode;  // contains the marks
  Ref<Rect> Rim;          // around the hole, while the rest is dark

  std::vector<GuideStyle> styleUIList_;
  const GuideData* curGuide_ = nullptr;
  Ref<Object> target_;
  std::vector<Ref<Scroll>> lockedScrolls_;
  float outOfViewTime_ = 0;  // seconds
};

}  // namespace game
