// The common part of the tutorial's two panels: the current step, and the events that complete it.
#pragma once

#include "game/events/event_dispatcher.h"
#include "game/features/guide/guide_data.h"
#include "game/panels/ui_base.h"

namespace game {

class GuidePanel : public UIBase {
 public:
  void OnInit() override;
  void OnClose() override;  // an unfinished step waits for its next trigger

 protected:
  void Finish(bool skipped);  // completes the step, closes the panel, and continues the tutorial
  void Track(std::string_view what) const;

  const GuideData* showingGuide_ = nullptr;

 private:
  void OnRefreshUI(const Event&) { OnShow(); }
  void OnCloseGuideUI(const Event&) { CloseSelf(); }
  void OnSpecialCompleteStep(const Event&) { Finish(false); }
};

}  // namespace game
