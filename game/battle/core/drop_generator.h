// What falls of the day's share: something each time that so many enemies have fallen, beside what they leave anyway.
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
  struct Share {  // of one kind
    const std::vector<int>* thresholds;
    void (BattleRewardCollector::*tell)(int itemId);
    int group;                     // of Drop, to draw from; 0: they are planned one by one
    size_t next = 0, dropped = 0;  // threshold; pickups
  };
  void OnKills(const std::vector<HitEventData>& kills);
  void drop(Share& share, const HitEventData& first);

  Battle& battle_;
  std::vector<Share> shares_;
  int kills_ = 0;
};

}  // namespace game
