// Sir Pip and Captain Buoy, two bosses that follow the hero, then charge or fire a fan. The second one also jumps at
// the hero, where a bomb goes off. Both raise their arms half a second before a volley. The second one hardly pauses,
// so it raises them before every attack.
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/framework/weight_random.h"
#include "game/tables/entity.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

class FanCharger : public ActingMonster {
  Act Fight() override {
    enum { Charging, Firing, Jumping };
    const bool jumps = row().ControllerId == 30052;
    const JsonObject& params = row().ControllerParam;
    const WeaponData balls = GetWeaponData(params.whole("WeaponIndex", 50020));
    const WeaponData bomb = jumps ? GetWeaponData(params.whole("WeaponBombId", 50049)) : balls;
    const float delay = jumps ? 0 : float(params.number("CreateBulletInterval", 1));
    const Rush rush{.creep = 0.2f,
                    .speed = float(params.number("DashSpeedRatio", 3)),
                    .seconds = float(params.number("DashTime", jumps ? 1 : 1.3)),
                    .aims = "",
                    .runs = "Skill01"};
    WeightRandomCount skills(jumps ? 3 : 2);
    if (jumps) skills.Add(Jumping, 1);
    skills.Add(Charging, 1), skills.Add(Firing, 1);

    for (;;) {
      PlayAnimation("Move", true);
      const Act walk = Follow(1.5f);
      if (jumps) {
        const Act raise = RaiseArms(0.9f);
        co_await Together(walk, raise);
      } else {
        co_await walk;
      }
      switch (skills.GetRandom()) {
        case Firing:
          if (!jumps) PlayAnimation("Atk01_1", false);
          co_await Follow(0.1f + delay, 0);
          if (jumps && balls.row->Trajectory == 1) {
            FireFan(balls, position(), AimFrom(position()), 1, 0);
          } else {
            Scatter(balls);
          }
          battle().view.PlaySound(VolleySound);
          PlayAnimation("Atk01", false);
          AddAnimation("Move", true, 0);
          co_await Follow(2, 0);
          break;
        case Charging:
          for (int i = 0; i < params.whole("DashCount", 1); ++i) {
            PlayAnimation("Move", true);
            co_await Charge(rush);
          }
          break;
        case Jumping:
          for (int i = 0; i < params.whole("JumpCount", 1); ++i) {
            if (i > 0) PlayAnimation("Atk01_1", false);
            co_await JumpAtHero(bomb);
          }
          break;
      }
    }
  }

  Act RaiseArms(float after) {
    co_await Wait(after);
    PlayAnimation("Atk01_1", false);
  }

  Act JumpAtHero(const WeaponData& bomb) {
    const vec2 hero = battle().player->Position;
    Face(ToPlayer());
    battle().view.ShowWarningCircle(hero, ReachOf(bomb), 2.05f);
    SetAnimationSpeed(0.5f);
    co_await Wait(1.3f);
    SetAnimationSpeed(1);
    PlayAnimation("Jump", false);
    const vec2 height(0, row().Scale);  // the same all the way; it isn't lost in the landing
    battle().go->bodies.at[size_t(data().Index)] += height;
    co_await Leap(hero + height, {.seconds = 0.7f, .growth = 0.21f});
    co_await Event("End");
    Fire(bomb, hero);
    co_await Wait(0.1f);
  }
};
AT_START(registerController<FanCharger>(30051, "Death Move Skill01 Atk01 Atk01_1") &&
         registerController<FanCharger>(30052, "Death Move Skill01 Atk01 Atk01_1 Jump:End"));

}  // namespace

}  // namespace game
