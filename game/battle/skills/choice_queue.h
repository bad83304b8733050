// The skills that the hero may choose and the presents that he may open, one after the other with a moment between.
#pragma once

#include <deque>

namespace game {

class Battle;
struct BattleItemRow;

class ChoiceQueue {
 public:
  explicit ChoiceQueue(Battle& battle) : battle_(battle) {}

  void QueueStartSkillChoices(int count);  // the first of them lets the battle begin
  void QueueLevelUpChoice() { ++pendingLevelUps_; }
  void QueueLottery(const BattleItemRow& present) { pendingPresents_.push_back(&present); }
  void Update();

 private:
  void OpenLottery(const BattleItemRow& present);
  void CashPresents();
  int GoldIn(const BattleItemRow& present) const;

  Battle& battle_;
  int pendingLevelUps_ = 0;
  std::deque<const BattleItemRow*> pendingPresents_;
  double next_ = 0;  // no sooner than then
};

}  // namespace game
