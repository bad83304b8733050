#include "game/ui/features/guide/guide_panel.h"

#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/features/guide/guide_neighbours.h"

namespace game {

void GuidePanel::Listen(bool on) {
  const std::pair<int, EventDelegate> heard[] = {
      {EventType::Guide_RefreshUI, EventDelegate::to<&GuidePanel::OnRefreshUI>(this)},
      {EventType::Guide_HangGuideUI, EventDelegate::to<&GuidePanel::OnCloseGuideUI>(this)},
      {EventType::Guide_CloseGuideUI, EventDelegate::to<&GuidePanel::OnCloseGuideUI>(this)},
      {EventType::Guide_Special_CompleteStep, EventDelegate::to<&GuidePanel::OnSpecialCompleteStep>(this)}};
  for (const auto& [event, call] : heard) {
    on ? EventManager::Dispatcher().AddReceiver(event, call) : EventManager::Dispatcher().RemoveReceiver(event, call);
  }
}

void GuidePanel::OnClose() {
  Listen(false);
  const GuideData* step = std::exchange(ShowingGuide, nullptr);
  if (step && step == GuideManager::Instance().GetCurGuide()) GuideManager::Instance().HangGuide(step);
}

void GuidePanel::Finish(bool skipped) {
  const GuideData* step = std::exchange(ShowingGuide, nullptr);
  CloseSelf();
  if (step) EventManager::Dispatcher().PushEvent(EventType::Guide_GuideOver, step->Group, step->ID, skipped);
}

void GuidePanel::Track(std::string_view what) const {
  guideNeighbours().track(ShowingGuide->Group, ShowingGuide->ID, what);
}

}  // namespace game
