// What the player takes home from a battle.
//
// Gold counts when it is picked up. Gear and patterns are his as soon as they fall: nobody loses them by not fetching
// them in time.
#pragma once

#include "game/battle/core/battle_module.h"
#include "game/battle/core/start_data.h"

namespace game {

class Battle;

class BattleRewardCollector : public BattleModule, public BattleResumeProgress {
 public:
  explicit BattleRewardCollector(Battle& battle) : battle_(battle) {}

  void AddGold(int amount, bool applyGoldRate, bool ordinary);  // else it is of the day's share
  int GetGoldTotal() const { return int(Gold) + int(TalentDropGold); }

  void AddSpecialDrop(int itemId);              // left by a boss
  int EquipDropCount = 0, ScrollDropCount = 0;  // of those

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

// Adds up what is there several times; pieces of equipment stay by themselves.
ItemCounts CombineGameOverItemRepeatId(const ItemCounts& items);

}  // namespace game
