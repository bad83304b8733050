/*
 * Reads, combines and applies the changes that a game mode makes to a battle. Of parses each affix
 * of a trial and folds the results together with Combine; Apply hands the enemy values to the
 * stats registry, while the screen mask is left for Battle to read.
 */
#include "game/battle/core/challenge_modifiers.h"

#include <algorithm>

#include "game/battle/stats/stats_registry.h"
#include "game/framework/glog.h"
#include "game/tables/challenge.h"

namespace game {

ChallengeModifiers ChallengeModifiers::Parse(const JsonObject& json) {
  const auto number = [&](const char* name, float otherwise) { return float(json.number(name, otherwise)); };
  return {.ap = json.whole("Ap"),
          .apRate = number("ApRate", 1),
          .maxHpRate = number("MaxHpRate", 1),
          .roleMoveSpeed = number("RoleMoveSpeed", 0),
          .roleMoveSpeedRate = number("RoleMoveSpeedRate", 1),
          .bossCount = json.whole("BossCount"),
          .screenMaskRadius = number("ScreenMaskRadius", 0),
          .screenMaskSmooth = number("ScreenMaskSmooth", 0)};
}

// Additions are summed, factors multiplied, and the stronger mask wins: rates of 1.5 and 2 give 3,
// masks of 0.3 and 0.5 give 0.5. Default values change nothing, which is why Of can start from an
// empty set.
ChallengeModifiers ChallengeModifiers::Combine(const ChallengeModifiers& a, const ChallengeModifiers& b) {
  return {.ap = a.ap + b.ap,
          .apRate = a.apRate * b.apRate,
          .maxHpRate = a.maxHpRate * b.maxHpRate,
          .roleMoveSpeed = a.roleMoveSpeed + b.roleMoveSpeed,
          .roleMoveSpeedRate = a.roleMoveSpeedRate * b.roleMoveSpeedRate,
          .bossCount = a.bossCount + b.bossCount,
          .screenMaskRadius = std::max(a.screenMaskRadius, b.screenMaskRadius),
          .screenMaskSmooth = std::max(a.screenMaskSmooth, b.screenMaskSmooth)};
}

ChallengeModifiers ChallengeModifiers::Of(const ChallengeRow& trial) {
  ChallengeModifiers all;
  for (const int id : trial.challengeList) {
    const ChallengeTypeRow* affix = CsvAssistant::GetChallengeTypeCsv().GetRowByKey(id);
    if (affix) {
      all = Combine(all, Parse(affix->Param));
    } else {
      GLog::LogError("Trial {0} names an affix that there is not: {1}", trial.ChallengeID, id);
    }
  }
  return all;
}

ChallengeModifiers ChallengeModifiers::AsStrongAs(float heroAp, float heroMaxHp) {
  // The values are crossed: the hero's attack scales enemy health and the hero's health scales
  // enemy attack. An attack of 80 and health of 2000 give maxHpRate 80 and apRate 50.
  return {.apRate = heroMaxHp * 0.025f, .maxHpRate = heroAp};
}

void ChallengeModifiers::Apply(StatsRegistry& stats) const {
  // Clearing first keeps additions from an earlier call from piling up.
  stats.ClearBattleAdditions();
  const auto add = [&](int stat, float value, float usual) {
    // A rate of 0.8 is dropped here, while 1.5 is passed on as it is.
    if (value > usual) stats.AddBattleAddition(stat, value);
  };
  add(StatsGroup::Ap, float(ap), 0);
  add(StatsGroup::ApRate, apRate, 1);
  add(StatsGroup::MaxHpRate, maxHpRate, 1);
  add(StatsGroup::EntityMoveSpeed, roleMoveSpeed, 0);
  add(StatsGroup::EntityMoveSpeedRate, roleMoveSpeedRate, 1);
}

}  // namespace game
