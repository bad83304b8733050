// What a game mode changes about a battle: stronger and faster enemies, more bosses, a dark screen. Trials take it from
// their affixes.
#pragma once

namespace game {

class JsonObject;
class StatsRegistry;
struct ChallengeRow;

struct ChallengeModifiers {
  int ap = 0;
  float apRate = 1, maxHpRate = 1;
  float roleMoveSpeed = 0, roleMoveSpeedRate = 1;
  int bossCount = 0;                                 // extra bosses in each wave that has any
  float screenMaskRadius = 0, screenMaskSmooth = 0;  // 0: nothing is dark; 1: all but the hero

  static ChallengeModifiers Parse(const JsonObject& json);
  static ChallengeModifiers Combine(const ChallengeModifiers& a, const ChallengeModifiers& b);
  static ChallengeModifiers Of(const ChallengeRow& trial);
  static ChallengeModifiers AsStrongAs(float heroAp, float heroMaxHp);  // for rows given in hits and health of the hero

  void Apply(StatsRegistry& stats) const;  // to all enemies; never weakens them
};

}  // namespace game
