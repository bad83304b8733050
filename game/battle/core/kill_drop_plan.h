// What may drop from the day's share in a battle, and after how many kills.
#pragma once

#include <optional>
#include <vector>

namespace game {

struct KillDropPlan {
  std::vector<int> equipThresholds, equipItems;  // equipItems: the piece for each threshold
  std::vector<int> meatThresholds, goldThresholds, scrollThresholds;

  struct Before {  // what a resumed battle has had already
    int kills = 0;
    size_t equips = 0, gold = 0, meat = 0, scrolls = 0;  // drops so far
  };
  // None if nothing is left to drop. Leaves out thresholds already passed and drops already made. These can differ, as
  // an enemy hit fatally by two shots at once counts twice towards drops, but as one kill.
  static std::optional<KillDropPlan> Create(std::vector<int> equipItems, int goldCount, int meatCount, int scrollCount,
                                            const Before& before);
};

}  // namespace game
