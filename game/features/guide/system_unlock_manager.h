// Announces features that have just been unlocked, each once.
//
// If a feature's row asks for it, a pop-up announces the feature, and the unlock is recorded once the player has seen
// it (SystemUnlock::SetServerUnlocked). Others are recorded silently. What was announced is kept on this device until
// the next login, which restores the server's record: a pop-up that the player missed comes again.
#pragma once

#include <map>
#include <vector>

#include "game/data/neighbours.h"
#include "game/framework/singleton.h"
#include "game/storage/record.h"

namespace game {

struct FunctionCfgRow;

enum class UnlockState { eLocked, eUnlocking, eUnlocked };  // eUnlocking: unlocked, but not announced yet

struct SystemUnlockStateInfo {
  std::map<int, UnlockState> UnlockStateDic;
  bool empty() const { return UnlockStateDic.empty(); }

  static constexpr auto members = std::tuple(FIELDS(SystemUnlockStateInfo, UnlockStateDic));
};

class SystemUnlockManager : public PlayersOwn<SystemUnlockManager> {
 public:
  void InitUnlockItems();   // restores the state of the last run
  void SyncUnlockStates();  // takes over the state from a login's answer

  std::vector<SystemType> ShowUnlocks();  // returns newly unlocked features that want a pop-up

 private:
  void CheckAllUnlocks();
  bool TryShowUnlock(const FunctionCfgRow& row);
  void Save() const;

  SystemUnlockStateInfo info_;
};

}  // namespace game
