// Drops from the day's share: one at each threshold of kills, in addition to what enemies drop anyway.
#pragma once

#include <vector>

#include "game/battle/core/battle_module.h"

namespace game {

class Battle;
class BattleRewardCollector;
struct HitEventData;

class BattleDropGenerator : public BattleModule {
 public:
  explicit BattleDropGenerator(Battle& battle) : battle_(battle) {}
  void OnInit() override;

 private:
  struct Share {  // of one kind of drop
    const std::vector<int>* thresholds;
    void (BattleRewardCollector::*tell)(int itemId);
    int group;                     // Drop group to draw from; 0: each piece is planned
    size_t next = 0, dropped = 0;  // index of the next threshold; pickups so far
  };
  void OnKills(const std::vector<HitEventData>& kills);
  void drop(Share& share, const HitEventData& first);

  Battle& battle_;
  std::vector<Share> shares_;
  int kills_ = 0;
};

}  // namespace game
