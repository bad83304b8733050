// Skill choices and presents, shown one after another. Presents wait until no choice is due.
#pragma once

#include <deque>

#include "game/battle/core/battle_module.h"

namespace game {

class Battle;
struct BattleItemRow;

class ChoiceQueue : public BattleModule {
 public:
  explicit ChoiceQueue(Battle& battle) : battle_(battle) {}

  void QueueStartSkillChoices(int count);
  void QueueLevelUpChoice();
  void QueueLottery(const BattleItemRow& present) { pendingPresents_.push_back(&present); }
  void Update();
  int LevelsToCelebrate() const;  // gained, but neither queued nor chosen for yet

  void OnEntered() override;
  void SaveResume(BattleResume& saved) const override;

 private:
  void OpenLottery(const BattleItemRow& present);
  void CashPresents();
  int GoldIn(const BattleItemRow& present) const;

  Battle& battle_;
  int pendingLevelUps_ = 0;
  int given_ = 1;  // the level up to which choices were given; choices owed from the start lower it
  std::deque<const BattleItemRow*> pendingPresents_;
  double next_ = 0;  // the earliest time for the next one
};

}  // namespace game
