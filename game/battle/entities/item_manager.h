// Pickups on their way from the ground to the hero.
#pragma once

#include <vector>

namespace game {

class ItemManager {
 public:
  std::vector<int> WaitCollect;  // BattleItem rows that he gets with the pickups' next step
};

}  // namespace game
