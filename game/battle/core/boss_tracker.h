// The bosses that are alive. As long as there is one the waves stand still, and his music plays.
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

  struct BossHpInfo {  // of all of them together
    int totalMaxHp, remainingHp;
    const EntityRow* row;  // whose name stands over it
    float feet, head;      // of the one furthest up the picture
  };
  static constexpr float Height = 3.2f;             // of a boss as he is seen, times his scale
  std::optional<BossHpInfo> GetBossHpInfo() const;  // none when none is alive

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
