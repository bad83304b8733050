/*
 * Ties a panel to the step in showingGuide_ and decides what becomes of that step when the panel
 * closes. Whoever ends the step takes the pointer out first, so it is either finished or put on
 * hold, not both.
 */
#include "game/ui/features/guide/guide_panel.h"

#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/features/guide/guide_neighbours.h"

namespace game {

void GuidePanel::OnInit() {
  hearWhileOpen(EventType::Guide_RefreshUI, EventDelegate::to<&GuidePanel::OnRefreshUI>(this));
  hearWhileOpen(EventType::Guide_HangGuideUI, EventDelegate::to<&GuidePanel::OnCloseGuideUI>(this));
  hearWhileOpen(EventType::Guide_CloseGuideUI, EventDelegate::to<&GuidePanel::OnCloseGuideUI>(this));
  hearWhileOpen(EventType::Guide_Special_CompleteStep, EventDelegate::to<&GuidePanel::OnSpecialCompleteStep>(this));
}

void GuidePanel::OnClose() {
  const GuideData* step = std::exchange(showingGuide_, nullptr);
  // A step that the manager has already left is not put on hold.
  if (step && step == GuideManager::Instance().GetCurGuide()) GuideManager::Instance().HangGuide(step);
}

void GuidePanel::Finish(bool skipped) {
  // Taken before CloseSelf, or OnClose would put the completed step on hold.
  const GuideData* step = std::exchange(showingGuide_, nullptr);
  CloseSelf();
  if (step) EventManager::Dispatcher().PushEvent(EventType::Guide_GuideOver, step->Group, step->ID, skipped);
}

// Needs a current step, so call it before Finish or CloseSelf.
void GuidePanel::Track(std::string_view what) const {
  guideNeighbours().track(showingGuide_->Group, showingGuide_->ID, what);
}

}  // namespace game
