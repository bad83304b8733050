#include "game/battle/core/kill_drop_plan.h"

#include <span>

namespace game {

namespace {

// Kills from one drop to the next; the last step repeats.
constexpr int EquipSteps[] = {10000, 1000000}, MeatSteps[] = {1000, 2000}, GoldSteps[] = {100, 200, 500},
              ScrollSteps[] = {300, 600, 1200, 2500};

std::vector<int> thresholds(int count, std::span<const int> steps, int killed, size_t fallen) {
  std::vector<int> left;
  int sum = 0;
  for (size_t i = 0; i < size_t(std::max(count, 0)); ++i) {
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
  plan.equipThresholds = thresholds(int(equipItems.size()), EquipSteps, before.kills, before.equips);
  plan.equipItems.assign(equipItems.end() - std::ptrdiff_t(plan.equipThresholds.size()), equipItems.end());
  plan.meatThresholds = thresholds(meatCount, MeatSteps, before.kills, before.meat);
  plan.goldThresholds = thresholds(goldCount, GoldSteps, before.kills, before.gold);
  plan.scrollThresholds = thresholds(scrollCount, ScrollSteps, before.kills, before.scrolls);
  return plan;
}

}  // namespace game
