// Tells the player of features that have just opened, each once.
//
// Where a feature's row asks for it, it is announced by a pop-up, and recorded when that has been seen
// (SystemUnlock::SetServerUnlocked); others are recorded without a word. What has been told is kept on this device
// until the next login, which goes by the server's record: whoever missed a pop-up gets it again. A feature that hasn't
// been built waits until it has.
#pragma once

#include <map>
#include <vector>

#include "game/data/neighbours.h"
#include "game/framework/singleton.h"
#include "game/storage/record.h"

namespace game {

struct FunctionCfgRow;

enum class UnlockState { eLocked, eUnlocking, eUnlocked };  // eUnlocking: open, and the player doesn't know it yet

struct SystemUnlockStateInfo {
  std::map<int, UnlockState> UnlockStateDic;
  bool empty() const { return UnlockStateDic.empty(); }

  static constexpr auto members = std::tuple(FIELDS(SystemUnlockStateInfo, UnlockStateDic));
};

class SystemUnlockManager : public CInstance<SystemUnlockManager> {
 public:
  void InitUnlockItems();    // as it was when the game ended
  void SyncUnlockStates();   // as a login's answer has it
  void ClearUnlockStates();  // another player signs in

  std::vector<SystemType> ShowUnlocks();  // of those that have opened since, the ones that want a pop-up

 private:
  void CheckAllUnlocks();
  bool TryShowUnlock(const FunctionCfgRow& row);
  void Save() const;

  SystemUnlockStateInfo info;
};

}  // namespace game
