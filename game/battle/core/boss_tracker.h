// The bosses that live. While there is one, no new monsters come and the battle has its own music.
#pragma once

#include <optional>
#include <vector>

#include "engine/base/delegate.h"
#include "game/battle/stats/stats_group.h"

namespace game {

class Battle;
struct EntityRow;

struct BossHpInfo {  // of all bosses together
  int64_t totalMaxHp = 0, remainingHp = 0;
  const EntityRow* row = nullptr;  // the one whose name is shown
};

class BossTracker {
 public:
  explicit BossTracker(Battle& battle);

  std::optional<BossHpInfo> GetBossHpInfo() const;  // none: there is no boss

 private:
  void OnEnemyCreated(int goIndex, const EntityStats& stats);
  void OnEnemyKilled(int entityId, int goIndex, vec2 position);
  void hold(bool on);

  Battle& battle_;
  std::vector<int> bosses_;  // slots
};

}  // namespace game
