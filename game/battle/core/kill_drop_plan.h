// What of the day's share may fall in a battle, and after how many kills.
#pragma once

#include <optional>
#include <vector>

namespace game {

struct KillDropPlan {
  std::vector<int> equipThresholds, equipItems;  // the piece that falls then
  std::vector<int> meatThresholds, goldThresholds, scrollThresholds;

  // None when there is nothing left to fall. Of a battle that goes on, what has been passed already is left out.
  static std::optional<KillDropPlan> Create(std::vector<int> equipItems, int goldCount, int meatCount, int scrollCount,
                                            int killedSoFar);
};

}  // namespace game
