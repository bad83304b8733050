// Pippin Punch, a boss that leaps at the hero three times, flies in behind one great punch, or hits three times in a
// row.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/brawler.h"
#include "game/framework/weight_random.h"

namespace game {

namespace {

// Loops without end: it follows the hero for 1.5 seconds, then lets skills pick one of three
// attacks. An attack is awaited to its end before the walk resumes, so two never overlap. Leaps
// and the three blows in a row take a new aim each time, fixed before the movement starts, so the
// hero can still step aside.
class Puncher : public Brawler {
  Act Fight() override {
    enum { Punching, Boxing, Leaping };
    const WeaponData ring = GetWeaponData("WeaponId1"), shock = GetWeaponData("WeaponId2");
    WeightRandomCount skills(2, 3);

    for (;;) {
      PlayAnimation("Move", true);
      co_await Follow(1.5f);
      switch (skills.GetRandom()) {
        case Leaping:
          for (int i = 0; i < 3; ++i) {
            const vec2 hero = battle().player->Position;
            Face(ToPlayer());
            // The sign is shown for 1.2 seconds, the 0.4 of the wait plus the 0.8 of the leap, so
            // change them together. Sign, leap and shock share the spot saved in hero.
            const Warning sign{battle().view, battle().view.ShowWarningCircle(hero, ReachOf(shock), 1.2f)};
            PlayAnimation("Jump", false);
            co_await Wait(0.4f);
            co_await Leap(hero, {.seconds = 0.8f});
            co_await Event("Land");
            FireRing(ring, position(), float(chance().pick(0, 360)), 8);
            Fire(shock, hero);
            battle().view.PlaySound(StompSound);
            co_await AnimationEnd();
          }
          break;
        case Punching:
          co_await Punch({.windUp = 2, .speed = 7, .unturned = 0.3f + GetAnimationTime("Atk01_3")});
          break;
        case Boxing:
          for (int i = 0; i < 3; ++i) {
            // Taken before the 0.57 seconds of wind-up, so the dash goes where the hero was then.
            const vec2 way = ToPlayer();
            Face(way);
            PlayAnimation("Atk01", false);
            co_await Wait(0.57f);
            co_await Dash(way, 0.6f, 6);
            co_await Wait(0.3f);
          }
          break;
      }
    }
  }
};
AT_START(registerController<Puncher>(30021, "Death Move Jump: Atk01 Atk01_1 Atk01_2 Atk01_3 Atk01_4 Atk01_5"));

}  // namespace

}  // namespace game
