#include "game/flow/game_logic_main.h"

#include "engine/base/assets.h"
#include "engine/base/settings.h"
#include "game/events/event_type.h"
#include "game/flow/application_lifecycle.h"
#include "game/framework/glog.h"
#include "game/framework/vek_game.h"
#include "game/net/network_manager.h"
#include "game/services/sound/music.h"
#include "game/shop/limit_gifts.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/ui_screen_util.h"
#include "game/ui/loading/loading_panel.h"
#include "game/ui/main/main_ui_panel.h"

namespace game {

namespace {

constexpr int heard[] = {EventType::Network_TryLogin, EventType::MainLimitGiftCheck};

Routine hideLoading() {
  co_await realSeconds(0.1f);  // the main screen has been drawn by then
  if (ApplicationLifecycleLoadingPanel::Instance) ApplicationLifecycleLoadingPanel::Instance->Hide();
}

}  // namespace

void GameLogicMain::Init() {
  for (const int event : heard) VekGame::Event().AddReceiver(event, EventDelegate::to<&GameLogicMain::OnEvent>(this));
}

void GameLogicMain::Enter() { GlogExtension::LogBlue("[VekFramework]GameLogicMain Enter"); }

void GameLogicMain::EnterAfter() {
  Music::Place(Music::Home);
  VekGame::UI().OpenUI(WindowID::MainUIPanel);
  VekGame::UI().ShowCurrency();
  GLog::Log("GameLogicMain.EnterAfter");
  tips.Init();
  UIScreenUtil::HideTransitionUI();
  start(hideLoading());
}

void GameLogicMain::Exit() {
  settings().flush();
  VekGame::UI().CloseAll();
  GLog::Log("GameLogicMain.Exit");
  tips.DeInit();
  for (const int event : heard)
    VekGame::Event().RemoveReceiver(event, EventDelegate::to<&GameLogicMain::OnEvent>(this));
  unloadUnused();
}

void GameLogicMain::OnBackKey() {
  if (VekGame::UI().Back()) return;
  auto* home = VekGame::UI().TryGetUI<MainUIPanel>(WindowID::MainUIPanel);
  if (home && home->OnBackKey()) return;
  if (ApplicationLifecycle::Instance) ApplicationLifecycle::Instance->AndroidBackClickQuitCall();
}

void GameLogicMain::OnEvent(const Event& event) {
  if (event.eventID == EventType::Network_TryLogin) NetworkManager::TryLogin();
  const bool canOffer = UIManager::IsBuilt(WindowID::LimitGiftPackagePanel);  // else its hours would run unseen
  if (event.eventID == EventType::MainLimitGiftCheck && canOffer) LimitGiftManager::Instance().TryShowLimitGift();
}

}  // namespace game
