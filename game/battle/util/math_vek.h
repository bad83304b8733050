// Directions on the ground, and random draws that make up for bad luck.
//
// A battle is seen from above and nothing in it has a height: a place or a direction is a vec2 that holds x and z.
// Angles are in degrees and grow clockwise: 0 points along +z (up the screen), 90 along +x.
#pragma once

#include <cmath>

#include "engine/base/maths.h"
#include "game/engine.h"
#include "game/framework/vek_math.h"
#include "game/framework/xrandom.h"

namespace game {

namespace MathVek {

inline vec2 GetDirection(float angle) { return {VekMath::Sin(angle), VekMath::Cos(angle)}; }
float GetAngle(vec2 direction);  // 0 to below 360; 90 for a zero vector

float GetAngleBetween(float angle1, float angle2);  // 0 to 180
bool IsOnSector(vec2 attackerPos, vec2 attackerDir, vec2 attackedPos, float angle);
float GetBulletAngle(int current, int count, float allAngle);  // in a fan, from −allAngle / 2 to allAngle / 2
float RandomAngle();

inline bool IsValid(float value) { return std::isfinite(value); }
inline bool IsValid(vec2 value) { return IsValid(value.x) && IsValid(value.y); }
inline vec2 normalised(vec2 way) {  // zero stays zero
  const float length = glm::length(way);
  return length > 0 ? way / length : vec2(0);
}

}  // namespace MathVek

// Each failure makes the next success likelier.
class RandomCustom {
 public:
  RandomCustom();
  float nextFloat01() { return float(random_.nextInt(0, 100)) / 100; }
  bool IsRandomSucceed(float randomRate, float failureAddRate);

 private:
  XRandom random_;
  float addRate_ = 0;
};

}  // namespace game
