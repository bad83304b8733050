/*
 * Opens the main screen with its music and currency, hides the loading screen shortly after, and
 * serves three events and the back key. A routine that runs from EnterAfter to Exit checks once a
 * second for a full disk and lost progress. The handlers added in Init are removed in Exit,
 * because the same object is entered again after a battle.
 */
#include "game/flow/game_logic_main.h"

#include "engine/base/assets.h"
#include "engine/base/files.h"
#include "engine/base/settings.h"
#include "game/data/neighbours.h"
#include "game/events/event_type.h"
#include "game/features/shop/limit_gifts.h"
#include "game/features/shop/spending.h"
#include "game/flow/application_lifecycle.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/net/local_server.h"
#include "game/net/network_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_screen_util.h"
#include "game/sound/music.h"
#include "game/ui/loading/loading_panel.h"
#include "game/ui/main/main_ui_panel.h"

namespace game {

namespace {

constexpr int heard[] = {EventType::Network_TryLogin, EventType::MainLimitGiftCheck, EventType::MainUI_JumpUpBoxAd};

Routine hideLoading() {
  co_await realSeconds(0.1f);  // until the main screen has been drawn
  if (ApplicationLifecycleLoadingPanel::Instance) ApplicationLifecycleLoadingPanel::Instance->Hide();
}

void tell(const char* text) {
  PopCommonData notice{.Title = say("Tips_Title"), .Content = say(text), .SureText = say("Tips_Sure")};
  UIManager::Instance().TryOpenPopDelay({.WindowId = WindowID::PopCommon, .Data = std::move(notice)});
}

// Tells the player if the disk is full or the server has lost progress, since rewards may be lost. The main screen is
// the place where the player can do something about it.
Routine watchDisk() {
  // Static, so they outlive the routine, which is restarted at each entry: a disk that stays full
  // isn't reported again after a battle. If it is full, then has room, then is full again, the
  // player is told twice.
  static bool wasFull = false, hasToldOfYesterday = false;
  for (;; co_await realSeconds(1)) {
    const bool isFull = isDiskRefusing();
    if (isFull && !wasFull) tell("Tips_DiskFull");
    wasFull = isFull;
    // The flag is exchanged only if HasGoneBack is true; the other order would use up the single
    // notice before there is anything to tell.
    if (LocalServer::HasGoneBack() && !std::exchange(hasToldOfYesterday, true)) tell("Tips_Yesterday");
  }
}
Run watchingDisk;

}  // namespace

void GameLogicMain::Init() {
  for (const int event : heard) heard_.add(event, EventDelegate::to<&GameLogicMain::OnEvent>(this));
}

void GameLogicMain::Enter() { GlogExtension::LogBlue("[VekFramework]GameLogicMain Enter"); }

void GameLogicMain::EnterAfter() {
  Music::Place(Music::Home);
  UIManager::Instance().OpenUI(WindowID::MainUIPanel);
  UIManager::Instance().ShowCurrency();
  GLog::Log("GameLogicMain.EnterAfter");
  tips_.Init();
  UIScreenUtil::HideTransitionUI();
  start(hideLoading());
  // An earlier routine must not go on beside the new one, as both would share the static flags.
  watchingDisk.stop();
  watchingDisk = start(watchDisk());
}

void GameLogicMain::Exit() {
  watchingDisk.stop();
  settings().hurry();
  UIManager::Instance().CloseAll();
  GLog::Log("GameLogicMain.Exit");
  tips_.DeInit();
  heard_.clear();
  unloadUnused();
}

void GameLogicMain::OnBackKey() {
  // An open window takes the key first, then the main panel, and only a press that neither has
  // used counts towards quitting.
  if (UIManager::Instance().Back()) return;
  auto* home = UIManager::Instance().TryGetUI<MainUIPanel>(WindowID::MainUIPanel);
  if (home && home->OnBackKey()) return;
  if (ApplicationLifecycle::Instance) ApplicationLifecycle::Instance->AndroidBackClickQuitCall();
}

void GameLogicMain::OnEvent(const Event& event) {
  if (event.eventID == EventType::Network_TryLogin) NetworkManager::TryLogin();
  const bool canOffer = neighbours().isUnlocked(SystemType::PackPush);  // otherwise the offer would expire unseen
  if (event.eventID == EventType::MainLimitGiftCheck && canOffer) LimitGiftManager::Instance().TryShowLimitGift();
  if (event.eventID == EventType::MainUI_JumpUpBoxAd) {  // the player is going to another offer
    UIManager::Instance().RemovePopRequests(UIScene::eMain, IapRewardManager::Instance().Panel());
  }
}

}  // namespace game
