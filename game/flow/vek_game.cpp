// Here, since this folder sees all of them.
#include "game/framework/vek_game.h"

#include "game/data/data_center.h"
#include "game/events/event_dispatcher.h"
#include "game/flow/application_lifecycle.h"
#include "game/guide/system_unlock.h"
#include "game/resources/game_resources_mgr.h"
#include "game/resources/pool_manager.h"
#include "game/resources/ui_node_root.h"
#include "game/services/device/sdk_manager.h"
#include "game/services/sound/sound_manager.h"
#include "game/shop/purchase_manager.h"
#include "game/ui/framework/main_camera_ctrl.h"
#include "game/ui/framework/ui_manager.h"

namespace game {

// Each call asks DataCenter again and nothing is kept here, so callers get whatever it holds at
// that moment. The same goes for BattleData.
GameDataUser* VekGame::User() { return DataCenter::Instance().User(); }
GameDataBattle* VekGame::BattleData() { return DataCenter::Instance().BattleData(); }
// The address of a reference, so the pointer is never null and callers need no test. Purchase
// works the same way.
SoundManager* VekGame::Sound() { return &SoundManager::Instance(); }
PurchaseManager* VekGame::Purchase() { return &PurchaseManager::Instance(); }
// Instance is a variable here, not a function as in the neighbouring accessors. Callers get the
// plain pointer it holds and must not delete it.
ApplicationLifecycle* VekGame::AppLifecycle() { return ApplicationLifecycle::Instance.get(); }
MainCameraCtrl* VekGame::MainCamera() { return MainCameraCtrl::Instance(); }
UIManager& VekGame::UI() { return UIManager::Instance(); }
UINodeRoot& VekGame::Node() { return UINodeRoot::Instance(); }
SdkManager& VekGame::Sdk() { return SdkManager::Instance(); }
PoolManager& VekGame::Pool() { return PoolManager::Instance(); }
GameResourcesMgr& VekGame::GameResource() { return GameResourcesMgr::Instance(); }
// The dispatcher belongs to EventManager; there is no Instance() of its own to ask.
EventDispatcher& VekGame::Event() { return EventManager::Dispatcher(); }
SystemUnlock& VekGame::Mask() { return SystemUnlock::Instance(); }

}  // namespace game
