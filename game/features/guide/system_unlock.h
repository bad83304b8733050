// Which features are open to the player: SystemUnlock::Instance().IsUnlock(SystemType::Page_Talent).
//
// A feature opens by the rule in its row of the FunctionCfg table. Once the player has heard of it, that is recorded,
// and it stays open whatever the rule says: a bit for each feature, in his data and on the game server. Some features
// can also be switched off for everybody, by the remote configuration; and those that only money buys are off where
// there is no store.
#pragma once

#include <string>

#include "game/data/neighbours.h"
#include "game/framework/singleton.h"
#include "game/resources/sprite_manager.h"

namespace game {

class SystemUnlock : public CInstance<SystemUnlock> {
 public:
  bool IsUnlock(SystemType type) const;
  bool IsServerUnlocked(SystemType type) const;  // recorded, and not switched off
  void SetServerUnlocked(SystemType type);
  std::string GetFunctionName(SystemType type) const;
  std::string GetLockText(SystemType type) const;  // what opens it
  Picture GetFunctionIcon(SystemType type) const;  // none without a row
};

}  // namespace game
