// What both panels of the tutorial have in common: the step that they show, and how they hear that it is over.
#pragma once

#include "game/events/event_dispatcher.h"
#include "game/features/guide/guide_data.h"
#include "game/panels/ui_base.h"

namespace game {

class GuidePanel : public UIBase {
 public:
  void OnInit() override { Listen(true); }
  void OnClose() override;  // a step that isn't over waits until its trigger comes again

 protected:
  void Finish(bool skipped);  // it is over: closes, and the tutorial goes on
  void Track(std::string_view what) const;

  const GuideData* ShowingGuide = nullptr;

 private:
  void Listen(bool on);
  void OnRefreshUI(const Event&) { OnShow(); }
  void OnCloseGuideUI(const Event&) { CloseSelf(); }
  void OnSpecialCompleteStep(const Event&) { Finish(false); }
};

}  // namespace game
