/*
 * Turns counts of planned drops into the kills still needed for each, counted from where the
 * battle starts or resumes. Create runs the same helper for the four kinds, then trims the list of
 * pieces to the equipment thresholds that are left.
 */
#include "game/battle/core/kill_drop_plan.h"

#include <span>

#include "game/tables/constants.h"

namespace game {

namespace {

// After how many more kills each drop falls. `steps` are the kills from one drop to the next; the last one repeats.
std::vector<int> thresholds(int count, std::span<const int> steps, int killed, size_t fallen) {
  std::vector<int> left;
  int sum = 0;
  for (size_t i = 0; i < size_t(std::max(count, 0)); ++i) {
    // Steps {10, 20} and count 4 give the sums 10, 30, 50 and 70; with 35 killed and 1 fallen,
    // {15, 35} remain. `steps` must not be empty.
    sum += steps[std::min(i, steps.size() - 1)];
    if (i >= fallen && sum > killed) left.push_back(sum - killed);
  }
  return left;
}

}  // namespace

std::optional<KillDropPlan> KillDropPlan::Create(std::vector<int> equipItems, int goldCount, int meatCount,
                                                 int scrollCount, const Before& before) {
  if (goldCount < 1 && meatCount < 1 && scrollCount < 1 && equipItems.empty()) return std::nullopt;
  KillDropPlan plan;
  plan.equipThresholds =
      thresholds(int(equipItems.size()), Constant::kill_monster_drop_equip, before.kills, before.equips);
  // Thresholds drop out from the front, so the last pieces belong to those left: of four pieces
  // with two thresholds, the last two stay.
  plan.equipItems.assign(equipItems.end() - std::ptrdiff_t(plan.equipThresholds.size()), equipItems.end());
  plan.meatThresholds = thresholds(meatCount, Constant::kill_monster_drop_meat, before.kills, before.meat);
  plan.goldThresholds = thresholds(goldCount, Constant::kill_monster_drop_gold, before.kills, before.gold);
  plan.scrollThresholds = thresholds(scrollCount, Constant::kill_monster_drop_scroll, before.kills, before.scrolls);
  return plan;
}

}  // namespace game
