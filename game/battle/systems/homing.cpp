// Paths of bullets that depend on the hero or on a target.
#include <algorithm>
#include <cmath>

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/ecs_math.h"
#include "game/battle/systems/systems.h"
#include "game/battle/util/game_assistant.h"
#include "game/battle/util/math_vek.h"

namespace game {

// Turns towards the hero, with one limit per second and one in total.
void SBulletMoveCalculateTrackPlayer(ecs::World& world, float dt) {
  // The hero's position is copied once before the loop, so the whole pass aims at the same point.
  // The result is a proposal in NextPos; place is read here and not changed.
  world.each<CBulletMoveTrackPlayer, CBulletTransformData, CBulletMoveData>(
      [dt, hero = battleOf(world).player->Position](CBulletMoveTrackPlayer& path, CBulletTransformData& place,
                                                    CBulletMoveData& move) {
        // While the delay runs, or once the total turn is used up, the bullet flies straight along
        // CurrentDirection.
        if (path.IgnoreTrackDuration > 0 || path.TotalAngle <= 0) {
          path.IgnoreTrackDuration -= dt;
        } else {
          // The smaller of this frame's share and what is left in total. With LimitAngle 90 and dt
          // 0.02 the limit is 1.8, but with 1 left in TotalAngle it is 1.
          const float most = std::min(path.TotalAngle, path.LimitAngle * dt);
          const auto turn = EcsMath::LimitRotateToDirection_XZ(path.CurrentDirection, hero - place.Position, most);
          // The angle really turned is charged, without its sign, so turns to either side count
          // and flying straight at the hero costs nothing.
          path.TotalAngle -= std::abs(turn.angle);
          path.CurrentDirection = turn.direction;
        }
        move.NextPos = place.Position + path.CurrentDirection * (path.Speed * dt);
      });
}

void SBulletMoveCalculateFollowPlayer(ecs::World& world, float dt) {
  // The direction is computed afresh in each frame and has no turn limit, unlike in
  // SBulletMoveCalculateTrackPlayer.
  world.each<CBulletMoveFollowPlayer, CBulletTransformData, CBulletMoveData>(
      [dt, hero = battleOf(world).player->Position](CBulletMoveFollowPlayer& path, CBulletTransformData& place,
                                                    CBulletMoveData& move) {
        move.NextPos = place.Position + MathVek::normalised(hero - place.Position) * (path.MoveSpeed * dt);
      });
}

void SBulletMoveCalculateWithPlayerPos(ecs::World& world, float) {
  // The bullet's own position plays no part, so it keeps a fixed offset from the hero however he
  // moves, and dt isn't needed.
  world.each<CBulletMoveWithPlayerPos, CBulletMoveData>(
      [hero = battleOf(world).player->Position](CBulletMoveWithPlayerPos& path, CBulletMoveData& move) {
        move.NextPos = hero + path.OffsetValue;
      });
}

void SBulletMoveCalculateApearAtPlayer(ecs::World& world, float) {
  // AppearPos is used as it was stored. The bullet doesn't follow the hero afterwards.
  world.each<CBulletAppearAtPlayer, CBulletMoveData>(
      [](CBulletAppearAtPlayer& path, CBulletMoveData& move) { move.NextPos = path.AppearPos; });
}

// Hunts one enemy in view after another. While there is none, it stays where it is.
void SBulletMoveCalculateWhistleArrow(ecs::World& world, float dt) {
  constexpr float longestChase = 0.5f, close = 0.5f;
  const GoManager& go = *battleOf(world).go;
  bool anyIdle = false;
  // The first pass drops stale targets and notes whether an arrow needs a new one. Thus the
  // enemies in view are looked up at most once per frame, and not at all while every arrow is
  // busy.
  world.each<CBulletMoveWhistleArrow>([&](CBulletMoveWhistleArrow& arrow) {
    // MaxHitTime counts the seconds of the chase, so an arrow that keeps circling its target gives
    // up after half a second.
    if (arrow.MaxHitTime > longestChase) arrow.TargetId = 0, arrow.MaxHitTime = 0;
    if (!go.GetData(arrow.TargetId)->IsAlive) arrow.TargetId = 0;
    anyIdle |= arrow.TargetId == 0;
  });
  const std::vector<int> inView = anyIdle ? go.GetEnemiesInView() : std::vector<int>();
  world.each<CBulletMoveWhistleArrow, CBulletTransformData, CBulletMoveData>(
      [&](CBulletMoveWhistleArrow& arrow, CBulletTransformData& place, CBulletMoveData& move) {
        // Each idle arrow draws for itself, so several may pick the same enemy.
        if (arrow.TargetId == 0 && !inView.empty()) arrow.TargetId = GameAssistant::RandomOf(inView);
        // NextPos keeps its last value here, which is why the arrow stays in place.
        if (arrow.TargetId == 0) return;
        const vec2 target = go.GetData(arrow.TargetId)->Position();
        arrow.CurrentAngle = VekMath::MoveTowardsAngle(arrow.CurrentAngle, MathVek::GetAngle(target - place.Position),
                                                       arrow.AngleSpeed * dt);
        move.NextPos = place.Position + MathVek::GetDirection(arrow.CurrentAngle) * (arrow.MoveSpeed * dt);
        arrow.MaxHitTime += dt;
        // This tests the proposed position, so the target is dropped in the frame in which the
        // arrow comes close. The next one is drawn in the following frame.
        if (EcsMath::CheckDistance(move.NextPos, target, close)) arrow.TargetId = 0, arrow.MaxHitTime = 0;
      });
}

}  // namespace game
