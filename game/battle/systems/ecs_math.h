// Shapes on the ground and whether they meet. Angles as in util/math_vek.h.
#pragma once

#include <cmath>

#include "game/battle/systems/bullet_components.h"

namespace game::EcsMath {

// Headings.
vec2 GetRotatePos(vec2 pos, vec2 center, float rotateAngle);  // clockwise around the centre
inline vec2 turned(vec2 way, vec2 turn) {                     // clockwise by an angle, given its GetDirection
  return {way.x * turn.y + way.y * turn.x, way.y * turn.y - way.x * turn.x};
}
float GetAngle_XZ(vec2 a, vec2 b);  // how far a has to turn to b: −180 to 180
struct Turn {
  float angle;
  vec2 direction;
};
Turn LimitRotateToDirection_XZ(vec2 currentDirection, vec2 targetDirection, float angleLimit);

// MathVek::GetAngle to a thousandth of a degree, for drawing: many times as fast and without branches, so that loops
// compute eight at a time. NaN for a zero vector.
inline float headingOf(float x, float z) {
  const float wide = std::abs(x), deep = std::abs(z);
  const float part = wide < deep ? wide / deep : deep / wide, s = part * part;
  const float fromAxis =
      part * (57.294476f + s * (-19.057922f + s * (11.089224f + s * (-6.671111f + s * (3.016816f + s * -0.671575f)))));
  const float fromZ = wide > deep ? 90 - fromAxis : fromAxis, half = z < 0 ? 180 - fromZ : fromZ;
  return x < 0 ? 360 - half : half;
}

// The control point of a throw's curve: halfway, and to the left of it by `height`.
vec2 GetBezierMiddlePos(vec2 start, vec2 target, float height);

inline bool IsNaN(vec2 value) { return std::isunordered(value.x, value.y); }
vec2 CheckMin(vec2 pos1, vec2 pos2, vec2 target);  // the nearer one
bool CheckDistance(vec2 pos1, vec2 pos2, float radius);

// Touching counts, except between unrotated boxes. A circle that meets a box counts as a square.
bool CheckInRange_Circle_Circle(vec2 pos1, vec2 pos2, float radius1, float radius2);
bool CheckInRange_Rectangle_Circle(vec2 cubePos, float cubeAngle, float width, float height, vec2 circlePos,
                                   float radius);
bool CheckInRange_Rectangle_Rectangle(vec2 pos1, float angle1, float width1, float height1, vec2 pos2, float angle2,
                                      float width2, float height2);
struct Sector {
  vec2 at;
  float radius, mark, opening;  // opening: clockwise from mark; negative: anticlockwise
};
bool CheckInRange_Sector_Circle(vec2 circlePos, float circleRadius, const Sector& sector);
bool CheckInRange_Sector_Rectangle(const Sector& sector, vec2 pos, float width, float height, float angle);
bool CheckInRange_Sector_Sector(const Sector& a, const Sector& b);

bool CheckInRange(vec2 bulletPos, vec2 entityPos, const CBulletShapeData& data, float entityRadius);
bool CheckInRange(vec2 pos1, const CBulletShapeData& data1, vec2 pos2, const CBulletShapeData& data2);

}  // namespace game::EcsMath
