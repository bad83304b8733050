// Shapes on the ground and whether they meet. Angles as in util/math_vek.h.
#pragma once

#include "game/battle/systems/bullet_components.h"

namespace game::EcsMath {

// Headings.
vec2 GetRotatePos(vec2 pos, vec2 center, float rotateAngle);  // clockwise around the centre
float GetAngle_XZ(vec2 a, vec2 b);                            // how far a has to turn to b: −180 to 180
struct Turn {
  float angle;
  vec2 direction;
};
Turn LimitRotateToDirection_XZ(vec2 currentDirection, vec2 targetDirection, float angleLimit);

// The middle of a throw's curve: halfway, and to the left of it by height.
vec2 GetBezierMiddlePos(vec2 start, vec2 target, float height);

inline bool IsNaN(vec2 value) { return value.x != value.x || value.y != value.y; }
vec2 CheckMin(vec2 pos1, vec2 pos2, vec2 target);  // the nearer one
bool CheckDistance(vec2 pos1, vec2 pos2, float radius);

// Touching counts, except between boxes that stand straight. Circles meet the corners of a box as if these were square.
bool CheckInRange_Circle_Circle(vec2 pos1, vec2 pos2, float radius1, float radius2);
bool CheckInRange_Rectangle_Circle(vec2 cubePos, float cubeAngle, float width, float height, vec2 circlePos,
                                   float radius);
bool CheckInRange_Rectangle_Rectangle(vec2 pos1, float angle1, float width1, float height1, vec2 pos2, float angle2,
                                      float width2, float height2);
struct Sector {
  vec2 at;
  float radius, mark, opening;  // from its mark clockwise; below 0 the other way
};
bool CheckInRange_Sector_Circle(vec2 circlePos, float circleRadius, const Sector& sector);
bool CheckInRange_Sector_Rectangle(const Sector& sector, vec2 pos, float width, float height, float angle);
bool CheckInRange_Sector_Sector(const Sector& a, const Sector& b);

bool CheckInRange(vec2 bulletPos, vec2 entityPos, const CBulletShapeData& data, float entityRadius);
bool CheckInRange(vec2 pos1, const CBulletShapeData& data1, vec2 pos2, const CBulletShapeData& data2);

}  // namespace game::EcsMath
