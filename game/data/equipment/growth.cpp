/*
 * Weighs what the hero would gain from a piece, gear levels or talents by building the attributes
 * of an imagined set and comparing totals. The worn pieces are copied first, so these trials leave
 * EquipManager's own pieces unchanged. GainWhenWorn compares a single total, attack or health,
 * while GoldForGear compares the product of both.
 */
#include "game/data/equipment/growth.h"

#include <algorithm>

#include "game/data/equipment/equip_manager.h"
#include "game/data/equipment/player_attributes.h"
#include "game/data/rules/talents.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/tables/talent.h"

namespace game {

namespace {

using Pieces = std::vector<EquipItemData>;

Pieces allWorn() {
  Pieces worn;
  for (const EquipItemData* piece : EquipManager::Instance().GetWornEquips()) worn.push_back(*piece);
  return worn;
}

Pieces with(EquipItemData piece, Pieces worn) {  // replaces what is worn in the same place
  std::erase_if(worn, [&](const EquipItemData& old) { return old.GetWearType() == piece.GetWearType(); });
  worn.push_back(std::move(piece));
  return worn;
}

// Multiplies attack by health, so that gains in either can be weighed against each other; `more`
// adds stats that no piece carries, such as those of payable talents.
double strength(const Pieces& worn, const std::vector<StatsItem>& more = {}) {
  PlayerAttributes hero = VornethOutside::BuildPlayerAttributes(worn);
  hero.Stats.insert(hero.Stats.end(), more.begin(), more.end());
  const StatsGroup totals = VornethOutside::TotalsOf(hero);
  return double(totals.GetAp()) * double(totals.GetMaxHp());
}

int worth(const EquipItemData& piece) { return piece.GetAttributes().Ap + piece.GetAttributes().MaxHp; }

Pieces upgraded(Pieces worn, const std::vector<EquipUpgradeStep>& steps) {
  for (const EquipUpgradeStep& step : steps) {
    // Each step's piece must be in `worn`, as the result of find is dereferenced at once; here
    // both come from GetWornEquips.
    std::ranges::find(worn, step.piece.UniqueId, &EquipItemData::UniqueId)->Level += step.more.levels;
  }
  return worn;
}

}  // namespace

int GoldForGear() {
  const int gold = VekGame::User()->UserInfo.Gold;
  int rest = gold;
  std::vector<StatsItem> learned;
  for (const TalentItemData* talent : VornethOutside::TalentRules::GetPayable()) {
    rest -= talent->GoldCost();
    std::ranges::copy(StatsGroup::JsonToStatsItems(talent->Row->Value), std::back_inserter(learned));
  }
  const auto strengthWith = [](int coins, const std::vector<StatsItem>& more) {
    return strength(upgraded(allWorn(), EquipManager::PlanUpgrades(EquipManager::Instance().GetWornEquips(), coins)),
                    more);
  };
  // With 1000 gold and talents for 300, levels for 700 plus the talents compete with levels for
  // 1000; a tie keeps all the gold for gear.
  return strengthWith(rest, learned) > strengthWith(gold, {}) ? rest : gold;
}

int GainWhenWorn(const EquipItemData& piece) {
  const auto total = [isWeapon = piece.GetAttributes().Ap > 0](const Pieces& worn) {
    const StatsGroup all = VornethOutside::TotalsOf(VornethOutside::BuildPlayerAttributes(worn));
    return int(isWeapon ? all.GetAp() : all.GetMaxHp());
  };
  const Pieces worn = allWorn();
  // Negative if the piece gives less than the one it replaces.
  return total(with(piece, worn)) - total(worn);
}

}  // namespace game
