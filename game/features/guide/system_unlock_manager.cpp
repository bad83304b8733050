/*
 * Moves features from locked through unlocking to unlocked and hands out those that want a pop-up.
 * States come from the device when the tables are read, and a login replaces them with the
 * server's record. ShowUnlocks then marks what has newly opened, announces or records it, and
 * saves the states.
 */
#include "game/features/guide/system_unlock_manager.h"

#include "game/data/player_prefs.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/system_unlock.h"
#include "game/framework/services.h"
#include "game/net/audience.h"
#include "game/storage/json_text.h"
#include "game/tables/panel.h"

namespace game {

namespace {

SystemUnlockManager& locks() { return SystemUnlockManager::Instance(); }

void readStates() { locks().InitUnlockItems(); }
void syncStates(const Proto::User::UserLoginResponse&, bool) { locks().SyncUnlockStates(); }

AT_START([] {
  services().dataRead += Delegate<>::to<&readStates>();
  audience().loggedIn += Delegate<const Proto::User::UserLoginResponse&, bool>::to<&syncStates>();
  return true;
}());

const std::vector<FunctionCfgRow>& rows() { return CsvAssistant::GetFunctionCfgCsv().GetTable(); }

}  // namespace

void SystemUnlockManager::InitUnlockItems() {
  info_ = FromJson<SystemUnlockStateInfo>(PlayerPrefsMgr::SystemUnlockServerConfig.Get());
}

void SystemUnlockManager::SyncUnlockStates() {
  for (const FunctionCfgRow& row : rows()) {
    // A feature that is switched off counts as locked here, even with its bit recorded. One still
    // waiting for its announcement goes back to locked, and CheckAllUnlocks can find it again.
    const bool isKnown = SystemUnlock::Instance().IsServerUnlocked(SystemType(row.id));
    info_.UnlockStateDic[row.id] = isKnown ? UnlockState::eUnlocked : UnlockState::eLocked;
  }
  Save();
}

void SystemUnlockManager::CheckAllUnlocks() {
  for (const FunctionCfgRow& row : rows()) {
    const auto type = SystemType(row.id);
    // A row without a saved state is added here as eLocked, the enumerator with value 0.
    UnlockState& state = info_.UnlockStateDic[row.id];
    if (state != UnlockState::eLocked || SystemUnlock::Instance().IsServerUnlocked(type)) continue;
    if (SystemUnlock::Instance().IsUnlock(type)) state = UnlockState::eUnlocking;
  }
}

std::vector<SystemType> SystemUnlockManager::ShowUnlocks() {
  CheckAllUnlocks();
  std::vector<SystemType> shown;
  for (const FunctionCfgRow& row : rows()) {
    if (TryShowUnlock(row)) shown.push_back(SystemType(row.id));
  }
  Save();
  return shown;
}

bool SystemUnlockManager::TryShowUnlock(const FunctionCfgRow& row) {
  UnlockState& state = info_.UnlockStateDic[row.id];
  if (state != UnlockState::eUnlocking) return false;
  // Changed before any event goes out, so a handler that asks for unlocks again doesn't get this
  // one twice.
  state = UnlockState::eUnlocked;
  if (SystemType(row.id) == SystemType::LevelInvest)
    EventManager::Dispatcher().PushEvent(EventType::LevelInvest_TryOpen);
  if (SystemType(row.id) == SystemType::Task) return false;  // never recorded
  // True leaves the recording to whoever shows the pop-up.
  if (row.unlock_show == 1) return true;
  SystemUnlock::Instance().SetServerUnlocked(SystemType(row.id));
  // Pushed after the bit is set, so that listeners find it.
  for (const int news :
       {EventType::UIMain_UpdateSystemUnlock, EventType::MainUIIcon_Refresh, EventType::UIShopPageUnlock}) {
    EventManager::Dispatcher().PushEvent(news);  // the main screen may have opened before
  }
  return false;
}

void SystemUnlockManager::Save() const { PlayerPrefsMgr::SystemUnlockServerConfig.SetIfChanged(ToJson(info_)); }

}  // namespace game
