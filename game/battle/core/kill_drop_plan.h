// What of the day's share may fall in a battle, and after how many kills.
#pragma once

#include <optional>
#include <vector>

namespace game {

struct KillDropPlan {
  std::vector<int> equipThresholds, equipItems;  // the piece that falls then
  std::vector<int> meatThresholds, goldThresholds, scrollThresholds;

  struct Before {  // of a battle that goes on
    int kills = 0;
    size_t equips = 0, gold = 0, meat = 0, scrolls = 0;  // that have fallen
  };
  // None when there is nothing left to fall. What has been passed already is left out, and so is what has fallen: who
  // falls to two shots at once counts twice there, but is one kill.
  static std::optional<KillDropPlan> Create(std::vector<int> equipItems, int goldCount, int meatCount, int scrollCount,
                                            const Before& before);
};

}  // namespace game
