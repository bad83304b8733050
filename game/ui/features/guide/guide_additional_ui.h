// What lies on the screen during a step of the tutorial: the picture with the hole, what points at the target, and a
// button to skip it all. It says once how the step has ended.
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
  AdditionalUIDestroy = 99  // together with the panel on which it lay
};

class GuideAdditionalUI : public Component {
 public:
  using Needs = Rect;
  static void describe(Fields<GuideAdditionalUI>& f);

  Delegate<GuideEndReason> OnSkipGuide;

  void AddStyleUI(const GuideStyleData& style, const Object& pattern);
  void SetShowGrayMask(bool on);
  void RefreshUI(const GuideData& step, Rect& target);  // shows it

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
  Ref<Object> StyleNode;  // what points at the target
  Ref<Rect> Rim;          // around the hole, while all else is dim

  std::vector<GuideStyle> StyleUIList;
  const GuideData* CurGuide = nullptr;
  Ref<Object> Target;
  std::vector<Ref<Scroll>> LockedScrolls;
  float OutOfViewTime = 0;  // seconds
};

}  // namespace game
