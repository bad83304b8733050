// The paths of bullets, and the step that they all take.
//
// Each path proposes the next position of its bullets. SBulletMoveAction moves them there in the next frame, once that
// position has been tested for hits. Homing paths are in homing.cpp, circling ones in orbits.cpp.
#include <cmath>

#include "game/battle/core/battle.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/ecs_math.h"
#include "game/battle/systems/systems.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/vek_math.h"

namespace game {

using ecs::Entity;

void SBulletMoveCalculateStraight(ecs::World& world, float dt) {
  world.eachTable<CBulletMoveStraight, CBulletTransformData, CBulletMoveData>(
      [dt](auto, auto paths, auto places, auto moves) {
        for (size_t i = 0; i < paths.size(); ++i) {
          moves[i].NextPos = places[i].Position + paths[i].Direction * (paths[i].Speed * dt);
        }
      });
}

void SBulletMoveCalculateArc(ecs::World& world, float dt) {
  float angle = 0;
  vec2 turn(0, 1);  // the direction of this angle, which nearly all share
  world.each<CBulletMoveArc, CBulletTransformData, CBulletMoveData>(
      [&](CBulletMoveArc& path, CBulletTransformData& place, CBulletMoveData& move) {
        if (path.Angle != angle) angle = path.Angle, turn = MathVek::GetDirection(angle * dt);
        path.Direction = EcsMath::turned(path.Direction, turn);
        move.NextPos = place.Position + path.Direction * (path.Speed * dt);
      });
}

void SBulletMoveCalculateSin(ecs::World& world, float dt) {
  world.each<CBulletMoveSin, CBulletMoveData>([dt](CBulletMoveSin& path, CBulletMoveData& move) {
    path.X += path.Speed * dt;
    const vec2 ahead = path.Direction, right(ahead.y, -ahead.x);
    move.NextPos =
        path.StartPos + ahead * path.X + right * (path.ZScale * VekMath::Sin(glm::degrees(path.X / path.XScale)));
  });
}

// Sweeps around on the spot, and ends when the sweep is complete.
void SBulletMoveCalculateSector(ecs::World& world, float dt) {
  world.each<CBulletMoveSector, CBulletShapeData, CDestroy>(
      [dt](CBulletMoveSector& path, CBulletShapeData& shape, CDestroy& mark) {
        const float turn = path.MoveSpeed * dt;
        shape.SectorMarkAngle += turn;
        path.LeftAngle -= std::abs(turn);
        mark.Destroy |= path.LeftAngle <= 0;
      });
}

void SBulletMoveCalculateParabola(ecs::World& world, float dt) {
  constexpr float steepest = 70;
  world.each<CBulletMoveParabola, CBulletTransformData, CBulletMoveData>(
      [dt](CBulletMoveParabola& path, CBulletTransformData& place, CBulletMoveData& move) {
        const float t = path.Value += dt;
        move.NextPos = path.StartPos + vec2(path.XSpeed * t, path.ZSpeed * t - 0.5f * path.G * t * t);
        const float climb = MathVek::normalised(move.NextPos - place.Position).y;
        place.Angle = steepest * (path.XSpeed > 0 ? -climb : climb);
      });
}

// A bullet that is placed right at its target has no flight time: it is at its end at once.
void SBulletMoveCalculateBezier(ecs::World& world, float dt) {
  world.each<CBulletMoveBezier, CBulletMoveData>([dt](CBulletMoveBezier& path, CBulletMoveData& move) {
    path.Value += dt;
    const float t = path.Value < path.Time ? path.Value / path.Time : 1, left = 1 - t;
    move.NextPos = left * left * path.StartPos + 2 * t * left * path.MiddlePos + t * t * path.EndPos;
  });
}

// Circles at first and straightens out.
void SBulletMoveCalculateDeflection(ecs::World& world, float dt) {
  world.each<CBulletMoveDeflection, CBulletTransformData, CBulletMoveData>(
      [dt](CBulletMoveDeflection& path, CBulletTransformData& place, CBulletMoveData& move) {
        path.CurrentAngle = std::fmod(path.CurrentAngle + path.CurrentAngleSpeed * dt, 360.f);
        path.CurrentAngleSpeed = std::max(path.CurrentAngleSpeed - path.AngleSpeedReduce * dt, 0.f);
        move.NextPos = place.Position + MathVek::GetDirection(path.CurrentAngle) * (path.MoveSpeed * dt);
      });
}

void SBulletMoveCalculateFlyBack(ecs::World& world, float dt) {
  world.each<CBulletMoveFlyBack, CBulletTransformData, CBulletMoveData>(
      [dt](CBulletMoveFlyBack& path, CBulletTransformData& place, CBulletMoveData& move) {
        move.NextPos = place.Position + path.Direction * (path.Value * dt);
        path.Value -= path.Acceleration * dt;
      });
}

// Flies straight until its bounces are used up, then back to its thrower.
void SBulletMoveCalculateStraightFlyBack(ecs::World& world, float dt) {
  world.each<CBulletMoveStraightFlyBack, CBulletReflectCounter, CDestroy, CBulletTransformData, CBulletMoveData>(
      [&world, dt](Entity bullet, CBulletMoveStraightFlyBack& path, CBulletReflectCounter& bounces, CDestroy& mark,
                   CBulletTransformData& place, CBulletMoveData& move) {
        if (!path.IsActive) {
          if (bounces.Value > 0) return;
          path.IsActive = true;
          world.removeLater<CBulletMoveStraight>(bullet);
          return;
        }
        const EntityGoData& thrower = *battleOf(world).go->GetData(path.GoIndex);
        const vec2 way = thrower.Position() - place.Position;
        const float distance = glm::length(way), step = path.Speed * dt;
        if (thrower.IsAlive && distance > step) {
          move.NextPos = place.Position + way * (step / distance);
        } else {
          mark.Destroy = true;
        }
      });
}

// A bullet whose next position is NaN stays where it is.
void SBulletMoveAction(ecs::World& world, float) {
  world.eachTable<CBulletPropertyData, CBulletMoveData, CBulletTransformData>([](auto, auto, auto moves, auto places) {
    for (size_t i = 0; i < moves.size(); ++i) {
      const vec2 next = moves[i].GetPos();
      vec2& place = places[i].Position;
      if (!EcsMath::IsNaN(next)) {
        place = next;
      } else if (EcsMath::IsNaN(place)) {
        place = vec2(0);
      }
      moves[i].CorrectPos.x = CBulletMoveData::none;
    }
  });
}

}  // namespace game
