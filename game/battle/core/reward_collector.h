// What the player takes home from a battle.
#pragma once

#include <vector>

namespace game {

class Battle;

class BattleRewardCollector {
 public:
  explicit BattleRewardCollector(Battle& battle) : battle_(battle) {}

  float Gold = 0;
  float TalentDropGold = 0;  // from drops that his talents give him
  void AddGold(int amount, bool applyGoldRate, bool ordinary);
  int GetGoldTotal() const { return int(Gold) + int(TalentDropGold); }

  // Gear and patterns that bosses left.
  std::vector<int> SpecialDropIds;
  int EquipDropCount = 0, ScrollDropCount = 0;
  void AddSpecialDrop(int itemId);

 private:
  Battle& battle_;
};

}  // namespace game
