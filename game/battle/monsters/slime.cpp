// Countess Yam, a boss that follows the hero without rest, leaves slime behind and lobs balls at places around the
// hero.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/stats/stats_registry.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

// Handles movement, slime and balls in one loop that awaits nothing but the next step, which is
// why it never stops walking. Two countdowns, untilSlime and untilBalls, decide when to fire. Lob
// is a plain method, not an Act, so a volley takes no time from the walk.
class Slimer : public ActingMonster {
  Act Fight() override {
    constexpr int trailFx = 1043;
    const WeaponData slime = GetWeaponData("PathWeaponIndex"), balls = GetWeaponData("ShootWeaponIndex");
    const float spacing = float(GetParam("PathDistance")), pause = float(GetParam("ShootInterval"));
    const float radius = float(GetParam("ShootRadius"));
    BattleView& view = battle().view;
    const Warning trail{view, view.ShowFx({.id = trailFx, .scale = slime.row->ShapeRate, .on = data().Index})};

    for (float untilSlime = spacing * spacing, untilBalls = pause;;) {
      const float deltaTime = co_await NextStep();
      const vec2 step = DOMoveFollowPlayer(deltaTime, 1);
      Face(step);
      untilBalls -= deltaTime;
      if (untilBalls <= 0) {
        untilBalls += pause;
        Lob(balls, radius);
      }
      // With a spacing of 1, steps 0.1 long take off 0.01 each and leave slime every 100 steps;
      // steps of 0.2 take off 0.04 and leave it every 25.
      untilSlime -= glm::dot(step, step);  // squared, so that a faster boss leaves more
      if (untilSlime <= 0) {
        untilSlime += spacing * spacing;
        Fire(slime, position());
      }
    }
  }

  void Lob(const WeaponData& balls, float radius) {
    // The warning circles need the ball's size before any ball exists, so its stats are worked out
    // here first.
    const StatsGroup ball = battle().stats->groupOf(balls.stats, false).MergeBullet(balls.row->BulletID);
    const vec2 hero = battle().player->Position, from = position();
    for (int i = 0; i < balls.row->Trajectory; ++i) {
      // Drawn once per ball and used for both circle and shot, so the ball comes down where the
      // circle is.
      const vec2 to = hero + chance().inDisc() * radius;
      battle().view.ShowWarningCircle(to, 2 * ball.ToBulletStats().ShapeRate, 1);
      Fire(balls, from, BulletParam_Bezier{.Target = to, .Middle = from + vec2(0, 2)});
    }
  }
};
AT_START(registerController<Slimer>(30013, "Death Move"));

}  // namespace

}  // namespace game
