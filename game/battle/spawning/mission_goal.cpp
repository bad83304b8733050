/*
 * Reads the goal from the mission config once and hooks a win onto either the battle's kill event
 * or its timer.
 */
#include "game/battle/spawning/mission_goal.h"

#include "game/battle/core/battle.h"
#include "game/framework/glog.h"
#include "game/tables/choices.h"
#include "game/tables/mission.h"

namespace game {

void WatchMissionGoal(Battle& battle) {
  const JsonObject& goal = battle.mission.Goal;
  // Kill handlers stay subscribed after the goal is met, so without the isInGame check later kills
  // would call GameOver again.
  const auto win = [&battle] {
    if (battle.isInGame()) battle.GameOver(true, false);
  };
  const auto onKill = [&battle](auto reached) {
    battle.EnemyKilled += Delegate<int, int, vec2>::with({}, [=](int entityId, int, vec2) { reached(entityId); });
  };
  if (!goal.has("Type")) return GLog::LogError("Can't find condition type in mission config.");
  using enum GoalType;
  const int type = goal.whole("Type");
  switch (GoalType(type)) {
    case None:
      return;
    case KillId:
      return onKill([=, id = goal.whole("KillId")](int fallen) {
        if (fallen == id) win();
      });
    case Time:  // also while the waves stand still
      return battle.after(float(goal.number("Time")), win);
    case KillCount:
      // The battle is captured by reference because endCount has to be read afresh at each kill,
      // while the wanted count is copied.
      return onKill([=, &battle, count = goal.whole("KillCount")](int) {
        if (battle.endCount >= count) win();
      });
    default:
      GLog::LogError("Can't handle condition type - {0}, make sure type is right.", type);
      battle.after(0, win);
  }
}

}  // namespace game
