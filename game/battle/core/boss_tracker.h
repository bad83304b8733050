// Tracks the living bosses. While there is any, the waves stand still and boss music plays.
#pragma once

#include <map>
#include <optional>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

class Battle;
struct EntityRow;
struct EntityStats;

class BossTracker {
 public:
  explicit BossTracker(Battle& battle);

  struct BossHpInfo {             // of all bosses together
    int totalMaxHp, remainingHp;  // remainingHp doesn't rise when a boss heals
    const EntityRow* row;         // the boss named on the bar
  };
  std::optional<BossHpInfo> GetBossHpInfo() const;  // none if no boss is alive

 private:
  struct BossEntry {
    const EntityRow* row;
    int maxHp;
  };
  void OnEnemyCreated(int goIndex, const EntityStats& stats);
  void OnEnemyKilled(int entityId, int goIndex, vec2 position);

  Battle& battle_;
  std::map<int, BossEntry> bosses_;  // by slot
};

}  // namespace game
