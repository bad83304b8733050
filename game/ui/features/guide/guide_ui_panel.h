// The tutorial on the main screen and its pages. It draws nothing itself: for each step, it waits for the target and
// places a GuideAdditionalUI above the target's panel.
#pragma once

#include "game/ui/features/guide/guide_additional_ui.h"
#include "game/ui/features/guide/guide_panel.h"

namespace game {

class GuideUIPanelCtrl : public GuidePanel {
 public:
  static void describe(Fields<GuideUIPanelCtrl>& f);
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override;

 private:
  Routine ShowGuideAsync();
  void ShowStep(Rect& target);
  Object& ParentFor(const Object& target);
  const Object* PatternOf(GuideStyleKind kind) const;
  void OnGuideEnd(GuideEndReason reason);
  void DropAdditional();

  Ref<Object> StyleArrow, StyleHand, StyleCircel, BattleHand, BattleTips, TFTips;  // copied for each step
  Ref<GuideAdditionalUI> Additional;                                               // also copied

  Ref<GuideAdditionalUI> curAdditional_;
  Run showing_;
};

}  // namespace game
