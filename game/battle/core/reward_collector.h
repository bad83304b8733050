// What the player takes home from a battle.
//
// Gold counts when it is picked up. Gear and patterns count as soon as they drop, so players can't lose them by failing
// to fetch them in time.
#pragma once

#include "game/battle/core/battle_module.h"
#include "game/battle/core/start_data.h"

namespace game {

class Battle;

class BattleRewardCollector : public BattleModule, public BattleResumeProgress {
 public:
  explicit BattleRewardCollector(Battle& battle) : battle_(battle) {}

  void AddGold(int amount, bool applyGoldRate, bool ordinary);  // not ordinary: from the day's share
  int GetGoldTotal() const { return int(Gold) + int(TalentDropGold); }

  void AddSpecialDrop(int itemId);              // left by a boss
  int EquipDropCount = 0, ScrollDropCount = 0;  // among the special drops

  // Of the day's share.
  void AddCoinDrop(int) { ++CoinDropCount; }
  void AddMeatDrop(int) { ++MeatDropCount; }
  void AddScrollDrop(int itemId) { ScrollDropIds.push_back(itemId); }
  void AddEquipDrop(int itemId) { EquipDropIds.push_back(itemId); }

  void CollectGameOverReward(GameOverData& over) const;

  void OnEntered() override;
  void SaveResume(BattleResume& saved) const override { saved.Progress = *this; }

 private:
  void countSpecialDrop(int itemId);
  std::string BuildRewardsReport() const;

  Battle& battle_;
};

// Merges equal items into one entry; pieces of equipment stay separate.
ItemCounts CombineGameOverItemRepeatId(const ItemCounts& items);

}  // namespace game
