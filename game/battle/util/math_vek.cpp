/*
 * Turns directions into angles and back into decisions, such as who stands in a sector or where a
 * bullet flies in a fan, and draws with a chance that grows until it succeeds.
 */
#include "game/battle/util/math_vek.h"

#include "engine/base/random.h"
#include "game/framework/glog.h"
#include "game/framework/vek_math.h"

namespace game {

namespace MathVek {

float GetAngle(vec2 direction) {
  // Turns the counterclockwise angle from +x into a clockwise one from +z: (−1, 0) gives 90 − 180
  // + 360 = 270. The added 360 keeps fmod's input positive.
  const float angle = std::fmod(90 - glm::degrees(std::atan2(direction.y, direction.x)) + 360, 360.f);
  return std::isnan(angle) ? 0 : angle;
}

static float between(vec2 a, vec2 b) {
  // Both must have length 1, as the dot product serves as the cosine. Rounding can push it past 1,
  // where acos gives NaN, hence the clamp.
  return a == vec2(0) || b == vec2(0) ? 0 : glm::degrees(std::acos(VekMath::Clamp(glm::dot(a, b), -1.f, 1.f)));
}

float GetAngleBetween(float angle1, float angle2) { return between(GetDirection(angle1), GetDirection(angle2)); }

bool IsOnSector(vec2 attackerPos, vec2 attackerDir, vec2 attackedPos, float angle) {
  const float off = between(normalised(attackedPos - attackerPos), normalised(attackerDir));
  GLog::LogDebug("MathVek.IsOnSector attackerPos:{0} dir:{1} targetPos:{2} angle:{3} tmpAngle:{4}", attackerPos,
                 attackerDir, attackedPos, angle, off);
  return off < angle * 0.5f;
}

float GetBulletAngle(int current, int count, float allAngle) {
  // A single bullet flies straight ahead; the division below would be by zero.
  if (count == 1 || allAngle < 0) return 0;
  if (allAngle > 360) GLog::LogError("MathVek.GetBulletAngle allangle:{0} > 360f!!!", allAngle);
  // Three bullets over 60 degrees get −30, 0 and 30.
  return -allAngle / 2 + allAngle / float(count - 1) * float(current);
}

float RandomAngle() { return chance().range(0, 360); }

}  // namespace MathVek

RandomCustom::RandomCustom() : random_(chance().pick(0, 2147483647)) {}

bool RandomCustom::IsRandomSucceed(float randomRate, float failureAddRate) {
  const bool success = nextFloat01() < addRate_ + randomRate;
  // With a rate of 0.2 and 0.1 added, the limits are 0.2, 0.3, 0.4 and so on until a success.
  addRate_ = success ? 0 : addRate_ + failureAddRate;
  return success;
}

}  // namespace game
