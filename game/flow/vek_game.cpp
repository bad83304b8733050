// Each subsystem adds its own line when it comes.
#include "game/framework/vek_game.h"

#include "game/events/event_dispatcher.h"
#include "game/flow/application_lifecycle.h"

namespace game {

ApplicationLifecycle* VekGame::AppLifecycle() { return ApplicationLifecycle::Instance.get(); }
EventDispatcher& VekGame::Event() { return EventManager::Dispatcher(); }

}  // namespace game
