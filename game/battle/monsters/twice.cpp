// Runaway Sledge Returns, a boss that comes back for a second fight and does everything twice: it leaps at the hero,
// jumps where it stands, or runs to the arena's edge and sprays bullets to both sides.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"

namespace game {

namespace {

// A move is drawn once per round and then carried out twice. The target is read anew on each pass,
// so the second leap goes to where the hero stands by then.
class Repeater : public ActingMonster {
  Act Fight() override {
    enum { Leaping, Running, Jumping };
    lying_ = {.seconds = 2.5f, .greying = INFINITY, .fades = false};
    const WeaponData shock = GetWeaponData("WeaponId1"), ball = GetWeaponData("WeaponId2");
    // The 3 matches the three values of the enum, since the draw is compared with them directly.
    WeightRandomCount skills(2, 3);
    for (;;) {
      PlayAnimation("Move", true);
      co_await Follow(1.5f);
      const int skill = skills.GetRandom();
      for (int i = 0; i < 2; ++i) {
        if (skill == Running) {
          co_await Run(ball);
          continue;
        }
        // Fixed before the jump: the warning circle, the leap and the shock share this point, so a
        // hero who walks off in time is missed.
        const vec2 to = skill == Leaping ? battle().player->Position : position();
        co_await Jump(to, ReachOf(shock));
        if (skill == Jumping) FireRing(ball, position(), float(chance().pick(0, 360)), 16);
        Fire(shock, to);
        co_await AnimationEnd();
        if (i == 0) co_await Wait(0.1f);
      }
    }
  }

  Act Jump(vec2 to, float reach) {
    Face(ToPlayer());
    // Lasts 1.05 s, just longer than the 0.3 s crouch and the 0.7 s leap together.
    const Warning sign{battle().view, battle().view.ShowWarningCircle(to, reach, 1.05f)};
    co_await Wait(0.3f);
    PlayAnimation("Jump", false);
    co_await Leap(to, {.seconds = 0.7f, .height = 4});
    co_await Event("End");
    battle().view.PlaySound(StompSound);
  }

  Act Run(const WeaponData& ball) {
    constexpr float speed = 5, interval = 0.3f, ahead = 4, margin = 4;
    Face(ToPlayer());
    PlayAnimation("Skill02_1", false);
    co_await AnimationEnd();
    // Taken after the wind-up and then kept, so the run is a straight line that the hero can step
    // out of.
    const vec2 way = ToPlayer();
    Face(way);
    PlayAnimation("Skill02_2", true);
    float clock = 0;
    do {
      const float deltaTime = co_await NextStep();
      DOMoveDirection(way, deltaTime, speed);
      // In a do-while loop, continue still goes to the condition, so the edge is tested on steps
      // without a shot too.
      if ((clock += deltaTime) <= interval) continue;
      // Keeps the remainder, so the rhythm doesn't drift: 0.28 + 0.05 = 0.33 fires and leaves
      // 0.03. A long step fires one volley and leaves the rest for the next step.
      clock -= interval;
      for (const float side : {-90, 90}) {
        FireFan(ball, position(), MathVek::GetAngle(way) + side + float(chance().pick(-20, 20)), 1, 0);
      }
    } while (battle().player->IsInBarrier(position() + way * ahead, margin));
    PlayAnimation("Skill02_3", false);
    co_await AnimationEnd();
  }
};
AT_START(registerController<Repeater>(30022, "Death Move Jump:End Skill02_1 Skill02_2 Skill02_3"));

}  // namespace

}  // namespace game
