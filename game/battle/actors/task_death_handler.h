// What happens when the hero has no health left.
//
// He falls. Then somebody may wake him: a piece of his equipment, each once, or the player, who is asked to buy it.
// Whom nobody wakes has lost. He needs three seconds to stand up, during which nothing can harm him or stand in his
// way.
#pragma once

#include <memory>
#include <vector>

#include "game/battle/core/start_data.h"

namespace game {

class Battle;

struct TaskItem_Death_Revive {
  int Weight;          // the largest wakes him first
  float HpPercent;     // that he wakes with
  int reviveWeaponID;  // who wakes him: told to those who hear of it
};

class TaskDeathHandler {
 public:
  static constexpr int Death_Revive_EternalTecknologyClothe_1 = 9902;
  static constexpr int Death_Revive_EternalTecknologyClothe_2 = 9901;
  static constexpr int Death_Revive_PowerArmor = 9900;
  static constexpr float StandingUp = 3;  // seconds

  explicit TaskDeathHandler(Battle& battle) : battle_(battle) {}
  void Add(const TaskItem_Death_Revive& revive);
  void Start();
  void Stop() { asked_.reset(); }  // the battle is over: an answer comes too late

 private:
  void after(float seconds, void (TaskDeathHandler::*step)());  // unless the battle has been decided by then
  void wake();
  void offer();
  void bought(EReviveType type);
  void revive(float hpPercent, int weaponId);
  void standUp();
  void lose();

  Battle& battle_;
  std::vector<TaskItem_Death_Revive> revives_;  // those that are left, in order
  std::shared_ptr<const bool> asked_;           // while the player hasn't answered
};

}  // namespace game
