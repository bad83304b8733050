#include "game/flow/module_center.h"

#include "game/data/data_center.h"
#include "game/events/event_dispatcher.h"
#include "game/features/guide/guide_manager.h"
#include "game/flow/game_logic_manager.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/net/http_net_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/mark.h"
#include "game/resources/game_resources_mgr.h"
#include "game/storage/file_mgr.h"

namespace game {

void ModuleCenter::Awake() {
  RegisterModules();
  ModuleContainer::Awake();
}

// Modules are started and updated in this order. The second pass begins once all modules of the first are ready.
void ModuleCenter::RegisterModules() {
  AddModule(&GLog::Instance(), 1);
  AddModule(&EventManager::Instance(), 1);
  AddModule(&FileMgr::Instance(), 1);
  AddModule(&LanguageManager::Instance(), 0);
  AddModule(&DataCenter::Instance(), 1);
  AddModule(&HttpNetManager::Instance(), 1);
  AddModule(&GameResourcesMgr::Instance(), 1);
  AddModule(&Mark::Instance(), 2);
  AddModule(&UIManager::Instance(), 2);
  AddModule(&GameLogicManager::Instance(), 2);
  AddModule(&GuideManager::Instance(), 2);
}

}  // namespace game
