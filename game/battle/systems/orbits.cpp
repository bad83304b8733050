// Bullets that circle around the hero, a place or a monster, and rings that change their size.
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/systems.h"
#include "game/battle/util/math_vek.h"

namespace game {

// Angle 0 points along positive y: centre (3, 4) with radius 2 gives (3, 6).
static vec2 onCircle(vec2 centre, float radius, float angle) { return centre + radius * MathVek::GetDirection(angle); }

void SBulletMoveCalculateSatellite(ecs::World& world, float dt) {
  world.each<CBulletMoveSatellite, CBulletMoveData>(
      [dt, hero = battleOf(world).player->Position](CBulletMoveSatellite& orbit, CBulletMoveData& move) {
        // The position is computed from the angle and not from the previous position, so rounding
        // errors don't push the bullet off its circle.
        orbit.CurrentAngle += orbit.AngleSpeed * dt;
        move.NextPos = onCircle(orbit.IsFollowPlayer ? hero : orbit.StartPos, orbit.Distance, orbit.CurrentAngle);
      });
}

void SBulletSatelliteDeflection(ecs::World& world, float dt) {
  // Changes just the radius; SBulletMoveCalculateSatellite turns it into a position. A negative
  // DistanceAddition draws the bullet inwards.
  world.each<CBulletMoveSatellite>([dt](CBulletMoveSatellite& orbit) {  //
    orbit.Distance += orbit.DistanceAddition * dt;
  });
}

// The bullet ends with the monster.
void SBulletMoveCalculateSatelliteEnemy(ecs::World& world, float dt) {
  const GoManager& go = *battleOf(world).go;
  world.each<CBulletMoveSatelliteEnemy, CBulletMoveData, CDestroy>(
      [&go, dt](CBulletMoveSatelliteEnemy& orbit, CBulletMoveData& move, CDestroy& mark) {
        const EntityGoData& monster = *go.GetData(orbit.GoIndex);
        if (!monster.IsAlive) {
          mark.Destroy = true;
          return;
        }
        // Stored because SBulletSatelliteEnemyDeflection builds its circle from this centre and
        // CurrentAngle. It has to run after this system to use the values of the same frame.
        orbit.CurrentPos = monster.Position();
        orbit.CurrentAngle += orbit.AngleSpeed * dt;
        move.NextPos = onCircle(orbit.CurrentPos, orbit.Radius, orbit.CurrentAngle);
      });
}

// The ring breathes between two sizes, or only grows, or only shrinks. It begins with shrinking.
void SBulletSatelliteEnemyDeflection(ecs::World& world, float dt) {
  world.each<CBulletMoveSatelliteEnemyDeflection, CBulletMoveSatelliteEnemy, CBulletMoveData>(
      [dt](CBulletMoveSatelliteEnemyDeflection& pulse, CBulletMoveSatelliteEnemy& orbit, CBulletMoveData& move) {
        const bool grows = pulse.IsPositive;
        // If the ring may not go the current way, it turns around and skips this frame. A ring
        // that only grows gets from its shrinking start to growing like this.
        if (!(grows ? pulse.Expend : pulse.Shrink)) {
          pulse.IsPositive = !grows;
          return;
        }
        pulse.RadiusAddition += (grows ? pulse.Speed : -pulse.Speed) * dt;
        // Written to CorrectPos, which SBulletMoveAction resets after each move, so it has to be
        // set anew in every frame. Radius itself stays unchanged.
        move.CorrectPos = onCircle(orbit.CurrentPos, orbit.Radius + pulse.RadiusAddition, orbit.CurrentAngle);
        // Each limit is named after what begins there. With Radius 5, ShrinkRadius 1 and
        // ExpendRadius -1, the ring swings between about 6 and 4. A ring that goes only one way
        // isn't stopped by these limits.
        const bool far = grows ? pulse.RadiusAddition > pulse.ShrinkRadius : pulse.RadiusAddition < pulse.ExpendRadius;
        if (far && pulse.Expend && pulse.Shrink) pulse.IsPositive = !grows;
      });
}

}  // namespace game
