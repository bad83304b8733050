/*
 * Reacts to what can interrupt a battle: the application pause event, a lost window focus, the
 * pause key and the back key. The first two open the pause panel directly if a battle is running,
 * while the keys push ShowGamePause or close what is open. Subscriptions last from Init to Exit,
 * since the manager reuses this object and would otherwise register them twice.
 */
#include "game/flow/game_battle_strategy.h"

#include "engine/app/input.h"
#include "engine/app/run.h"
#include "engine/base/assets.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/data/game_data_hub.h"
#include "game/events/event_type.h"
#include "game/features/adverts/ads_request_helper.h"
#include "game/panels/ui_manager.h"
#include "game/services/device/quality_manager.h"

namespace game {

void GameBattleStrategy::Init() {
  // This event comes on the return as well as on leaving. The handler ignores which, and relies on
  // Pause doing nothing if the game is already paused.
  heard_.add(EventType::ApplicationPause, [this](auto&) { Pause(); });
  heard_.add(onFocus, [this](bool focused) {
    if (!focused) Pause();
  });
}

void GameBattleStrategy::EnterAfter() {
  QualityManager::UpdateResolution();
  AdsRequestHelper::AskSoon();
  tips_.Init();
}

void GameBattleStrategy::Exit() {
  QualityManager::ResetMaxResolution();
  AdsRequestHelper::AskSoon();
  tips_.DeInit();
  heard_.clear();
  unloadUnused();
}

// The same key pauses and resumes.
void GameBattleStrategy::OnUpdate() {
  if (!keyDown('p') && !keyDown(keys::PadStart)) return;
  const std::vector<WindowID>& open = UIManager::Instance().OpenWindowIds();
  // Only the last window in the list counts; if another one follows the pause panel, the key asks
  // for a pause instead.
  if (!open.empty() && open.back() == WindowID::InGamePause) {
    UIManager::Instance().CloseUI(WindowID::InGamePause);
  } else {
    EventManager::Dispatcher().PushEvent(EventType::ShowGamePause);
  }
}

void GameBattleStrategy::OnBackKey() {
  if (UIManager::Instance().Back()) return;
  if (UIBase* result = UIManager::Instance().TryGetUI(WindowID::InGameGameOver)) {
    return result->OnBackButtonClick();  // this goes home; the panel stays visible until the screen is covered
  }
  EventManager::Dispatcher().PushEvent(EventType::ShowGamePause);
}

// The pause panel pauses the game, so returning to the window doesn't open a second one.
void GameBattleStrategy::Pause() {
  const Battle* battle = BattleManager::Current();
  if (GameDataHub::IsPaused() || !battle || !battle->isInGame() || battle->player->IsDead()) return;
  UIManager::Instance().OpenUI(WindowID::InGamePause);
}

}  // namespace game
