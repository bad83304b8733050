// Rotation and scale of bullets.
//
// This only affects how bullets look, except for expanding ones: their hit area grows with their picture.
#include <algorithm>

#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/ecs_math.h"
#include "game/battle/systems/systems.h"

namespace game {

void SBulletAutoRotate(ecs::World& world, float dt) {
  // The spin keeps its own angle and overwrites place.Angle, so it doesn't matter what another
  // system wrote there before.
  world.each<CAutoRotate, CBulletTransformData>([dt](CAutoRotate& spin, CBulletTransformData& place) {
    spin.Angle += spin.Speed * dt;
    place.Angle = spin.Angle;
  });
}

// Bullets at rest have no heading: they aren't turned.
void SBulletRotateByNextPos(ecs::World& world, float) {
  static std::vector<float> headings;  // computed in a loop of their own, so that the compiler vectorises it
  world.eachTable<CBulletRotateByMoveDirection, CBulletTransformData, CBulletMoveData>(
      [](auto, auto places, auto moves) {
        headings.resize(places.size());
        for (size_t i = 0; i < places.size(); ++i) {
          // Needs the proposed position next to the current one, so it has to run before
          // SBulletMoveAction makes them equal.
          const vec2 next = moves[i].GetPos();
          headings[i] = EcsMath::headingOf(next.x - places[i].Position.x, next.y - places[i].Position.y);
        }
        for (size_t i = 0; i < places.size(); ++i) {
          // Only NaN differs from itself, so a heading that is NaN becomes 0. Compiler options
          // that assume there are no NaNs would break this test.
          places[i].Angle = headings[i] == headings[i] ? headings[i] : 0;
        }
      });
}

void SBulletScaleIn(ecs::World& world, float) {
  world.each<CBulletScaleIn, CBulletTimeDispose, CBulletTransformData, CInterval, CBulletPropertyData>(
      [](CBulletScaleIn& grow, CBulletTransformData& place, CInterval& clock, CBulletPropertyData& bullet) {
        // With ShapeRate 2 and Time 0.5, a Counter of 0.1 gives a scale of 0.4. With Time 0 the
        // bullet has its full size at once and nothing is divided by zero.
        place.Scale = bullet->BulletStats.ShapeRate * (clock.Counter < grow.Time ? clock.Counter / grow.Time : 1);
      });
}

void SBulletScaleOut(ecs::World& world, float) {
  world.each<CBulletScaleOut, CBulletTimeDispose, CBulletTransformData, CInterval, CBulletPropertyData>(
      [](CBulletScaleOut& shrink, CBulletTransformData& place, CInterval& clock, CBulletPropertyData& bullet) {
        const float left = std::max(clock.MaxTime - clock.Counter, 0.f);
        // With ShapeRate 2 and Time 0.5, the scale is 1 when 0.25 seconds are left. Before the
        // last Time seconds nothing is written, so the scale from SBulletScaleIn stands. A bullet
        // with both needs this system to run second.
        if (left < shrink.Time) place.Scale = bullet->BulletStats.ShapeRate * left / shrink.Time;
      });
}

void SBulletExpand(ecs::World& world, float dt) {
  world.each<CBulletExpand, CBulletTransformData, CBulletShapeData>(
      [dt](CBulletExpand& grow, CBulletTransformData& place, CBulletShapeData& shape) {
        const float most = std::min(grow.CurrentScale + grow.ExpandSpeed * dt, grow.TargetScale);
        // StartScale is the lower bound and is applied last, so it wins if TargetScale is smaller.
        grow.CurrentScale = std::max(most, grow.StartScale);
        place.Scale = grow.RootScale * grow.CurrentScale;
        // Computed from the base sizes in grow and not from the previous shape, so the growth
        // doesn't multiply up from frame to frame. RootScale affects the picture alone.
        shape.CircleRadius = grow.CurrentScale * grow.CircleRadius;
        shape.CubeWidth = grow.CurrentScale * grow.CubeWidth, shape.CubeHeight = grow.CurrentScale * grow.CubeHeight;
      });
}

void SBreathe(ecs::World& world, float dt) {
  world.each<CBreathe, CBulletTransformData>([dt](CBreathe& breath, CBulletTransformData& place) {
    // The breath is four times as fast once Timer has passed HyperventilateTime.
    const float step = breath.Speed * dt * (breath.Timer > breath.HyperventilateTime ? 4 : 1);
    place.Scale += breath.IsBreatheIn ? step : -step;
    // Setting the scale back to the limit matters: if it stayed outside, a shorter next step could
    // leave it there and turn the breath around again.
    if (place.Scale > breath.MaxScale) {
      place.Scale = breath.MaxScale, breath.IsBreatheIn = false;
    } else if (place.Scale < breath.MinScale) {
      place.Scale = breath.MinScale, breath.IsBreatheIn = true;
    }
    breath.Timer += dt;
  });
}

}  // namespace game
