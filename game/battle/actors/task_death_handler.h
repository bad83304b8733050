// What happens when the hero has no health left.
//
// The hero falls. Then a piece of equipment may revive the hero, each piece once, or the player is asked to buy a
// revive. Otherwise the battle is lost. Getting up takes three seconds, during which nothing can hurt or block the
// hero.
#pragma once

#include <memory>
#include <vector>

#include "game/battle/core/start_data.h"

namespace game {

class Battle;

struct TaskItem_Death_Revive {
  int Weight;          // the largest is used first
  float HpPercent;     // health after the revive
  int reviveWeaponID;  // given to the listeners of OnRevived
};

class TaskDeathHandler {
 public:
  static constexpr int Death_Revive_EternalTechnologyClothe_1 = 9902;
  static constexpr int Death_Revive_EternalTechnologyClothe_2 = 9901;
  static constexpr int Death_Revive_PowerArmor = 9900;

  explicit TaskDeathHandler(Battle& battle) : battle_(battle) {}
  void Add(const TaskItem_Death_Revive& revive);
  void Start();
  void Stop() { asked_.reset(); }  // after the battle: any answer is ignored from now on

 private:
  void after(float seconds, void (TaskDeathHandler::*step)());  // skipped if the battle has been decided by then
  void wake();
  void offer();
  void bought(EReviveType type);
  void revive(float hpPercent, int weaponId, bool blasts = false);
  void standUp();
  void lose();

  Battle& battle_;
  std::vector<TaskItem_Death_Revive> revives_;  // those that are left, in order
  std::shared_ptr<const bool> asked_;           // set until the player has answered
};

}  // namespace game
