// Bounces straight bullets off the borders of the view, off those of a closed map, and off walls. Bounces off monsters
// are part of their hits.
//
// A bullet still takes the step over the border, so that players see it get there. It remembers that side, and has to
// bounce off the opposite one before it can bounce there again.
#include <algorithm>
#include <limits>

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/spawning/in_game_camera_ctrl.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/ecs_math.h"
#include "game/battle/systems/systems.h"
#include "game/battle/util/math_vek.h"

namespace game {

using ecs::Entity;

static void countBounce(ecs::World& world, Entity bullet) {
  if (auto* left = world.find<CBulletReflectCounter>(bullet)) left->Value = std::max(left->Value - 1, 0);
}

template <class Kind>
static void keepInside(ecs::World& world, vec2 low, vec2 high) {
  enum { Top = 1, Bottom = 2, Left = 4, Right = 8 };
  world.each<Kind, CBulletMoveData, CBulletReflectRectangle, CBulletMoveStraight, CBulletTransformData>(
      [&](Entity bullet, CBulletMoveData& move, CBulletReflectRectangle& last, CBulletMoveStraight& path,
          CBulletTransformData& place) {
        const vec2 next = move.NextPos;
        const int x = next.x < low.x ? Left : next.x > high.x ? Right : 0;
        const int z = next.y < low.y ? Bottom : next.y > high.y ? Top : 0;
        if (x != 0 && x != last.LastRefXAxis) {
          last.LastRefXAxis = x, path.Direction.x = -path.Direction.x;
        } else if (z != 0 && z != last.LastRefYAxis) {
          last.LastRefYAxis = z, path.Direction.y = -path.Direction.y;
        } else {
          return;
        }
        move.CorrectPos = next;
        place.Angle = MathVek::GetAngle(path.Direction);
        countBounce(world, bullet);
      });
}

void SBulletReflectScreen(ecs::World& world, float) {
  const InGameCameraCtrl& camera = *battleOf(world).camera;
  keepInside<CBulletReflectScreen>(world, camera.Position - camera.Boundary, camera.Position + camera.Boundary);
}

void SBulletReflectWalkableArea(ecs::World& world, float) {
  const Battle& battle = battleOf(world);
  const InGameMapCtrl& map = *battle.map;
  if (!map.LockLR) return;
  const float height = map.LockUD ? map.WalkableHeight : std::numeric_limits<float>::infinity();
  const vec2 centre = battle.player->BornPosition, half = vec2(map.WalkableWidth, height) / 2.f;
  keepInside<CBulletReflectWalkableArea>(world, centre - half, centre + half);
}

// The bullet flies straight away from the wall, whatever its direction was. Then it ignores all walls for a moment.
void SBulletReflectBarrier(ecs::World& world, float dt) {
  constexpr float pause = 0.1f;
  struct Wall {
    vec2 at;
    float radius;
  };
  static std::vector<Wall> walls;
  walls.clear();
  world.each<CWall, Translation, CEntityShapeData>([](Translation& place, CEntityShapeData& shape) {
    walls.push_back({place.Value, shape.Radius});
  });
  if (walls.empty()) return;
  world.each<CBulletReflectBarrier, CBulletMoveStraight, CBulletMoveData, CBulletShapeData, CBulletTransformData>(
      [&](Entity bullet, CBulletReflectBarrier& bounce, CBulletMoveStraight& path, CBulletMoveData& move,
          CBulletShapeData& shape, CBulletTransformData& place) {
        if (bounce.Counter > 0) {
          bounce.Counter -= dt;
          return;
        }
        for (const Wall& wall : walls) {
          if (!EcsMath::CheckInRange(move.GetPos(), wall.at, shape, wall.radius)) continue;
          bounce.Counter += pause;
          path.Direction = MathVek::normalised(place.Position - wall.at);
          if (auto* last = world.find<CBulletReflectRectangle>(bullet)) *last = {};
          countBounce(world, bullet);
          return;
        }
      });
}

}  // namespace game
