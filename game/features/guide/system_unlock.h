// Which features are unlocked for the player: SystemUnlock::Instance().IsUnlock(SystemType::Page_Talent).
//
// A feature unlocks by the rule in its row of the FunctionCfg table. Once the player has been told, that is recorded,
// and the feature stays unlocked whatever the rule says: a bit for each feature, in the player's data and on the game
// server. The remote configuration can switch some features off for everybody. Features that need real money are off
// where there is no store.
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
  std::string GetLockText(SystemType type) const;  // how to unlock it
  Picture GetFunctionIcon(SystemType type) const;  // none without a row
};

}  // namespace game
