/*
 * Tests whether circles, boxes and sectors on the ground overlap, and offers the small geometry
 * that paths need, such as limited turns. The two CheckInRange functions at the end pick a pair
 * test from the ShapeType of the bullets. Tests with a box turn the other shape's points into the
 * box's own frame, where its sides run along the axes, or compare projections. Nothing is kept
 * between calls; angles are in degrees, and y of a vec2 is z on the ground.
 */
#include "game/battle/systems/ecs_math.h"

#include <array>
#include <cmath>

#include "game/battle/util/math_vek.h"
#include "game/framework/vek_math.h"

namespace game::EcsMath {

using MathVek::GetAngle, MathVek::GetDirection;

vec2 GetRotatePos(vec2 pos, vec2 center, float rotateAngle) {
  if (rotateAngle == 0) return pos;
  return center + turned(pos - center, GetDirection(rotateAngle));
}

// Signed angle from a to b, between −180 and 180: from (0, 1) to (1, 0) it is 90, the other way
// round −90. The clamp matters because rounding can lift the dot product of two unit vectors just
// above 1, where acos returns NaN.
float GetAngle_XZ(vec2 a, vec2 b) {
  a = MathVek::normalised(a), b = MathVek::normalised(b);
  const float angle = glm::degrees(std::acos(VekMath::Clamp(glm::dot(a, b), -1.f, 1.f)));
  return a.y * b.x - a.x * b.y < 0 ? -angle : angle;
}

// Turns towards the target by at most angleLimit and returns both the turn made and the new
// direction. With a limit of 10 and a target at −35 the turn is −10. The limit should not be
// negative, as copysign takes only its size.
Turn LimitRotateToDirection_XZ(vec2 currentDirection, vec2 targetDirection, float angleLimit) {
  const float whole = GetAngle_XZ(currentDirection, targetDirection);
  const float angle = std::abs(whole) > angleLimit ? std::copysign(angleLimit, whole) : whole;
  return {angle, GetDirection(GetAngle(currentDirection) + angle)};
}

// Moves the midpoint sideways by height, whatever the length of the way: from (0, 0) to (10, 0)
// with height 3 it gives (5, 3). A negative height bends the curve to the other side.
vec2 GetBezierMiddlePos(vec2 start, vec2 target, float height) {
  const vec2 way = MathVek::normalised(target - start);
  return (start + target) * 0.5f + height * vec2(-way.y, way.x);
}

static float squared(vec2 way) { return glm::dot(way, way); }

vec2 CheckMin(vec2 pos1, vec2 pos2, vec2 target) {
  return squared(pos1 - target) > squared(pos2 - target) ? pos2 : pos1;
}

// Touching counts as in range. The radius must not be negative, since squaring would hide its
// sign.
bool CheckDistance(vec2 pos1, vec2 pos2, float radius) { return squared(pos1 - pos2) <= radius * radius; }

bool CheckInRange_Circle_Circle(vec2 pos1, vec2 pos2, float radius1, float radius2) {
  return CheckDistance(pos1, pos2, radius1 + radius2);
}

// Turns the circle's centre back by the box's angle, then compares each axis separately. The
// circle thus counts as a square near the corners, which is why SBulletHitCheckBullet widens its
// reach by 1.42.
bool CheckInRange_Rectangle_Circle(vec2 cubePos, float cubeAngle, float width, float height, vec2 circlePos,
                                   float radius) {
  const vec2 from = glm::abs(GetRotatePos(circlePos, cubePos, -cubeAngle) - cubePos);
  return from.x <= radius + width / 2 && from.y <= radius + height / 2;
}

// Two boxes are apart if there is a gap between them in the direction of one of their sides.
bool CheckInRange_Rectangle_Rectangle(vec2 pos1, float angle1, float width1, float height1, vec2 pos2, float angle2,
                                      float width2, float height2) {
  if (angle1 == 0 && angle2 == 0) {
    const vec2 from = glm::abs(pos2 - pos1);
    return from.x < (width1 + width2) / 2 && from.y < (height1 + height2) / 2;
  }
  using Corners = std::array<vec2, 4>;
  // The corners go round the box in order, so neighbours in the array span a side. The axis tests
  // below depend on that.
  const auto corners = [](vec2 at, float angle, vec2 half) {
    Corners all = {at - half, at + vec2(-half.x, half.y), at + half, at + vec2(half.x, -half.y)};
    for (vec2& corner : all) corner = GetRotatePos(corner, at, angle);
    return all;
  };
  const Corners first = corners(pos1, angle1, vec2(width1, height1) / 2.f);
  const Corners second = corners(pos2, angle2, vec2(width2, height2) / 2.f);
  // Projects both boxes onto the normal of a side. The axis needn't have unit length, because both
  // spans are stretched alike and only compared with each other.
  const auto apartAlong = [&](vec2 side) {
    const vec2 axis(side.y, -side.x);
    const auto span = [&](const Corners& all) {
      vec2 range(glm::dot(all[0], axis));
      for (const vec2 corner : all) {
        range = {std::min(range.x, glm::dot(corner, axis)), std::max(range.y, glm::dot(corner, axis))};
      }
      return range;
    };
    const vec2 a = span(first), b = span(second);
    return b.x > a.y || b.y < a.x;
  };
  // Opposite sides are parallel, so two neighbouring sides of each box cover every direction that
  // has to be tried.
  return !apartAlong(first[1] - first[0]) && !apartAlong(first[2] - first[1]) && !apartAlong(second[1] - second[0]) &&
         !apartAlong(second[2] - second[1]);
}

namespace {

// An angle is also tried one turn further on, for ranges that pass 360: with start 350 and end
// 380, the angle 10 is found as 370.
struct Headings {  // start in 0 … 360, end not below it
  float start, end;
  bool contain(float angle) const {
    return (angle >= start && angle <= end) || (angle + 360 >= start && angle + 360 <= end);
  }
};
// A negative opening extends backwards from the mark: mark 30 with opening −60 starts at −30, and
// the shift of 360 makes that 330 to 390.
Headings headingsOf(const Sector& sector) {
  const float start = std::min(sector.mark, sector.mark + sector.opening);
  const float shift = -360 * std::floor(start / 360);
  return {start + shift, start + std::abs(sector.opening) + shift};
}

}  // namespace

bool CheckInRange_Sector_Circle(vec2 circlePos, float circleRadius, const Sector& sector) {
  if (!CheckDistance(circlePos, sector.at, circleRadius + sector.radius)) return false;
  // A circle that covers the tip is hit whatever the sector's heading.
  if (CheckDistance(circlePos, sector.at, circleRadius)) return true;
  const Headings headings = headingsOf(sector);
  vec2 tip = sector.at;
  float radius = sector.radius;
  // The radius grows by as much as the tip moves, so the reach along the middle stays the same:
  // radius 10 becomes 12.5, measured from 2.5 further back.
  if (sector.opening <= 180) {  // a narrow sector is blunt: its tip is moved back
    constexpr float back = 2.5f;
    tip -= back * GetDirection((headings.start + headings.end) / 2);
    radius += back;
  }
  // The heading alone is enough for the last test because the distance was already checked at the
  // top.
  return CheckDistance(tip + radius * GetDirection(headings.start), circlePos, circleRadius) ||
         CheckDistance(tip + radius * GetDirection(headings.end), circlePos, circleRadius) ||
         headings.contain(GetAngle(circlePos - tip));
}

// First rejects boxes that even the full circle would miss. Then it looks for a corner of the
// sector inside the box, and last for a point of the box's sides inside the sector.
bool CheckInRange_Sector_Rectangle(const Sector& sector, vec2 pos, float width, float height, float angle) {
  if (!CheckInRange_Rectangle_Circle(pos, angle, width, height, sector.at, sector.radius)) return false;
  const Headings headings = headingsOf(sector);
  const vec2 half(width / 2, height / 2);
  const auto inBox = [&](vec2 point) {
    const vec2 from = glm::abs(GetRotatePos(point, pos, -angle) - pos);
    return from.x <= half.x && from.y <= half.y;
  };
  const auto inSector = [&](vec2 point) {
    return headings.contain(GetAngle(point - sector.at)) && CheckDistance(point, sector.at, sector.radius);
  };
  if (inBox(sector.at) || inBox(sector.at + sector.radius * GetDirection(headings.start)) ||
      inBox(sector.at + sector.radius * GetDirection(headings.end))) {
    return true;
  }
  // The points on the box's sides that lie straight across from the tip.
  const vec2 tip = GetRotatePos(sector.at, pos, -angle);
  // These points are in the box's frame, so they are turned back before being compared with the
  // sector's headings. For a box at (0, 0), 4 wide and 2 high, and a tip at (1, −5) in that frame,
  // the first two are (1, 1) and (1, −1).
  const auto reaches = [&](vec2 onSide) { return inSector(GetRotatePos(onSide, pos, angle)); };
  if (std::abs(tip.x - pos.x) <= half.x && (reaches({tip.x, pos.y + half.y}) || reaches({tip.x, pos.y - half.y}))) {
    return true;
  }
  return std::abs(tip.y - pos.y) <= half.y && (reaches({pos.x - half.x, tip.y}) || reaches({pos.x + half.x, tip.y}));
}

// Each test takes one sector as a full circle, so both are needed for the headings of both to
// count.
bool CheckInRange_Sector_Sector(const Sector& a, const Sector& b) {
  return CheckInRange_Sector_Circle(a.at, a.radius, b) && CheckInRange_Sector_Circle(b.at, b.radius, a);
}

namespace {

// The order matters: CheckInRange compares these values to decide which shape goes first.
enum class Shape { Circle, Box, Sector, None };
// An unknown ShapeType becomes None, which hits nothing.
Shape shapeOf(const CBulletShapeData& data) {
  constexpr Shape shapes[] = {Shape::Circle, Shape::Box, Shape::Box, Shape::Sector};
  return data.ShapeType >= 0 && data.ShapeType < 4 ? shapes[data.ShapeType] : Shape::None;
}
Sector sectorOf(vec2 at, const CBulletShapeData& data) {
  return {at, data.CircleRadius, data.SectorMarkAngle, data.SectorRadian};
}

}  // namespace

bool CheckInRange(vec2 bulletPos, vec2 entityPos, const CBulletShapeData& data, float entityRadius) {
  switch (shapeOf(data)) {
    case Shape::Circle:
      return CheckInRange_Circle_Circle(bulletPos, entityPos, data.CircleRadius, entityRadius);
    case Shape::Box:
      return CheckInRange_Rectangle_Circle(bulletPos, data.CubeAngle, data.CubeWidth, data.CubeHeight, entityPos,
                                           entityRadius);
    case Shape::Sector:
      return CheckInRange_Sector_Circle(entityPos, entityRadius, sectorOf(bulletPos, data));
    case Shape::None:
      return false;
  }
  return false;
}

bool CheckInRange(vec2 pos1, const CBulletShapeData& data1, vec2 pos2, const CBulletShapeData& data2) {
  const Shape first = shapeOf(data1), second = shapeOf(data2);
  if (first == Shape::None || second == Shape::None) return false;
  if (second == Shape::Circle) return CheckInRange(pos1, pos2, data1, data2.CircleRadius);
  // Swaps the two so that fewer pairs need a test. A circle in front moves to second place and is
  // caught by the line above; box with sector becomes sector with box. A swapped pair never swaps
  // again, so this ends after one more call.
  if (first == Shape::Circle || first < second) return CheckInRange(pos2, data2, pos1, data1);
  if (first == Shape::Box) {
    return CheckInRange_Rectangle_Rectangle(pos1, data1.CubeAngle, data1.CubeWidth, data1.CubeHeight, pos2,
                                            data2.CubeAngle, data2.CubeWidth, data2.CubeHeight);
  }
  return second == Shape::Box ? CheckInRange_Sector_Rectangle(sectorOf(pos1, data1), pos2, data2.CubeWidth,
                                                              data2.CubeHeight, data2.CubeAngle)
                              : CheckInRange_Sector_Sector(sectorOf(pos1, data1), sectorOf(pos2, data2));
}

}  // namespace game::EcsMath
