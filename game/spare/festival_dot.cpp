/*
 * Passes the given state on unchanged as a ThanksGiving_RedeNode_Refresh event; nothing is stored
 * here.
 */
#include "game/spare/festival_dot.h"

#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"

namespace game {

void GameUtils::HandleResponse::HandleResponse_RefreshThanksGivingRedeNodeState(bool isWaiting) {
  EventManager::Dispatcher().PushEvent(EventType::ThanksGiving_RedeNode_Refresh, isWaiting);
}

}  // namespace game
