// Each subsystem adds its own line when it comes.
#include "game/framework/vek_game.h"

#include "game/data/data_center.h"
#include "game/events/event_dispatcher.h"
#include "game/flow/application_lifecycle.h"

namespace game {

GameDataUser* VekGame::User() { return DataCenter::Instance().User(); }
GameDataBattle* VekGame::BattleData() { return DataCenter::Instance().BattleData(); }
ApplicationLifecycle* VekGame::AppLifecycle() { return ApplicationLifecycle::Instance.get(); }
EventDispatcher& VekGame::Event() { return EventManager::Dispatcher(); }

}  // namespace game
