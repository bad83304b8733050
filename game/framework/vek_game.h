// Where to find everybody: the managers of all subsystems under one name each.
//
// This page only names their classes, so anyone may include it; whoever uses a manager includes its own header. What it
// answers stands in each manager's own .cpp. Pointers are none as long as their manager has not come up.
#pragma once

namespace game {

class ApplicationLifecycle;
class EventDispatcher;
class GameDataBattle;
class GameDataUser;
class GameResourcesMgr;
class MainCameraCtrl;
class PoolManager;
class PurchaseManager;
class SdkManager;
class SoundManager;
class SystemUnlock;
class UIManager;
class UINodeRoot;

namespace VekGame {

GameDataUser* User();          // the player's record
GameDataBattle* BattleData();  // what a broken-off battle needs to go on
SoundManager* Sound();
PurchaseManager* Purchase();
ApplicationLifecycle* AppLifecycle();
MainCameraCtrl* MainCamera();

UIManager& UI();
UINodeRoot& Node();
SdkManager& Sdk();
PoolManager& Pool();
GameResourcesMgr& GameResource();
EventDispatcher& Event();
SystemUnlock& Mask();

}  // namespace VekGame
}  // namespace game
