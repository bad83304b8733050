// Skill choices and presents, shown one after another with some seconds of battle in between, so that players can read
// each one. If no monster is in view, they wait for the dew that flies to the hero, and then follow each other at once.
// While a boss has the stage (boss_tracker.h), only the boss's own present opens, as soon as the hero has it. No boss
// appears while a choice or present is due, since that would open right after the boss's arrival.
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
  void QueueLevelUpChoice();  // comes after a short celebration of the level
  void QueueLottery(const BattleItemRow& present) { pendingPresents_.push_back(&present); }
  void Update();
  bool IsDue() const { return pendingLevelUps_ > 0 || !pendingPresents_.empty(); }
  int LevelsToCelebrate() const;  // gained, but neither queued nor chosen for yet
  float GetWait() const;          // seconds until the next level may be celebrated

  void OnEntered() override;
  void SaveResume(BattleResume& saved) const override;

 private:
  bool IsFighting() const;
  void Pause();
  void OpenLottery(const BattleItemRow& present);
  void CashPresents();
  int GoldIn(const BattleItemRow& present) const;

  Battle& battle_;
  int pendingLevelUps_ = 0;
  int given_ = 1;  // the level up to which choices were given; choices owed from the start lower it
  std::deque<const BattleItemRow*> pendingPresents_;
  double next_ = 0;      // the earliest time for the next one
  bool goesOn_ = false;  // the next one follows at once
};

}  // namespace game
