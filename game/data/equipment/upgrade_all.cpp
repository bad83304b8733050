// How far the button "upgrade all" raises each piece: it always raises the lowest piece that the player can pay for by
// one level, until gold or patterns are used up.
#include "game/data/equipment/equip_manager.h"

namespace game {

std::vector<EquipUpgradeStep> EquipManager::PlanUpgrades(const Pieces& pieces, int gold) {
  std::map<int, int> patterns;  // by item
  std::vector<EquipUpgradeStep> steps;
  for (const EquipItemData* piece : pieces) {
    const EquipScrollOneInfo* held = Instance().TryGetScroll(piece->GetUpgradeItemId());
    if (!held) continue;
    patterns[held->EquipScrollID] = held->Count;
    steps.push_back({*piece, {}});
  }

  const auto level = [](const EquipUpgradeStep& step) { return step.piece.Level + step.more.levels; };
  for (;;) {
    EquipUpgradeStep* next = nullptr;
    for (EquipUpgradeStep& step : steps) {
      if (level(step) >= step.piece.GetMaxLevel() || (next && level(step) >= level(*next))) continue;
      const int coins = GetLevelUpCost(level(step)), scrolls = GetLevelUpCostScroll(level(step));
      const bool exists = coins >= 0 && scrolls >= 0;
      if (exists && coins <= gold && scrolls <= patterns[step.piece.GetUpgradeItemId()]) next = &step;
    }
    if (!next) break;
    const int coins = GetLevelUpCost(level(*next)), scrolls = GetLevelUpCostScroll(level(*next));
    gold -= coins;
    patterns[next->piece.GetUpgradeItemId()] -= scrolls;
    next->more = {next->more.levels + 1, next->more.coins + coins, next->more.scrolls + scrolls};
  }
  std::erase_if(steps, [](const EquipUpgradeStep& step) { return step.more.levels == 0; });
  return steps;
}

// Sends one upgrade after the other. A refused one ends the series, since the rest were planned with the same money.
void EquipManager::RequestUpgrades(std::vector<EquipUpgradeStep> steps, Upgraded onEach) {
  if (steps.empty()) return;
  const EquipUpgradeStep step = std::move(steps.front());
  steps.erase(steps.begin());
  const auto done = [=, this] {
    onEach(step, 0);
    RequestUpgrades(steps, onEach);
  };
  RequestUpgradeEquip(step.piece.RowId, step.more.levels, done, [=](int code) { onEach(step, code); });
}

}  // namespace game
