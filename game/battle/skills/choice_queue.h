// The skills that the hero may choose and the presents that he may open, one after the other with some seconds of
// battle between: whoever wins five at once wants to read each. None comes while a boss has the stage (boss_tracker.h)
// but the present that he leaves, which opens as soon as the hero has it; and no boss comes while one is due: it would
// open as soon as he has landed.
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
  void QueueLevelUpChoice();  // comes when the level has been celebrated for a moment
  void QueueLottery(const BattleItemRow& present) { pendingPresents_.push_back(&present); }
  void Update();
  bool IsDue() const { return pendingLevelUps_ > 0 || !pendingPresents_.empty(); }
  float GetWait() const;  // seconds until the next level may be celebrated

  void OnEntered() override;
  void SaveResume(BattleResume& saved) const override;

 private:
  void OpenLottery(const BattleItemRow& present);
  void CashPresents();
  int GoldIn(const BattleItemRow& present) const;

  Battle& battle_;
  int pendingLevelUps_ = 0;
  int given_ = 1;  // the level up to which he has had his choices; those before the battle count against it
  std::deque<const BattleItemRow*> pendingPresents_;
  double next_ = 0;  // no sooner than then
};

}  // namespace game
