// Lady Lettuce, a boss that stands still and fires at the hero: either a whole fan, or one shot after another.
#include "game/battle/core/battle.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/framework/weight_random.h"
#include "game/tables/entity.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

// Runs one loop, one pass per step of the battle, with two countdowns: untilVolley picks a fan or
// adds to the shots owed, and untilShot pays these out one by one. Without CreateBulletInterval
// there is no weapon, and it only turns to the hero.
class Sentry : public ActingMonster {
  Act Fight() override {
    constexpr float haste = 2;  // its clocks run faster than the battle's
    constexpr float betweenShots = 0.5f;
    std::optional<WeaponData> weapon;
    if (row().ControllerParam.has("CreateBulletInterval")) weapon = GetWeaponData("WeaponIndex");
    const float pause = weapon ? float(GetParam("CreateBulletInterval")) : 0;
    enum { Fan, Shots };
    WeightRandomCount volleys(WeightRandomCount::AnyCount, 2);
    const double came = battle().time();
    float deltaTime = co_await NextStep();
    float untilVolley = pause - float(battle().time() - came), untilShot = 0;

    for (int owed = 0;; deltaTime = co_await NextStep()) {
      Face(ToPlayer());
      if (!weapon) continue;
      // The clock loses 2 a second, so 2 * Lifting on it is Lifting real seconds before the
      // volley. Comparing before and after starts the animation once per volley. A pause no longer
      // than this mark never crosses it and plays none.
      const float before = untilVolley, lifting = haste * Lifting;
      untilVolley -= haste * deltaTime;
      if (before > lifting && untilVolley <= lifting) {
        PlayAnimation("Skill01", false);
        AddAnimation("Move", true, 0);
      }
      if (untilVolley <= 0) {
        untilVolley += pause;
        if (volleys.GetRandom() == Fan) {
          Scatter(*weapon);
        } else {
          owed += weapon->row->Trajectory;
        }
      }
      // untilShot stands still while nothing is owed. Shots are 0.5 / 2 = 0.25 real seconds apart.
      if (owed == 0) continue;
      untilShot -= haste * deltaTime;
      if (untilShot > 0) continue;
      untilShot += betweenShots;
      --owed;
      Fire(*weapon, position(), BulletParam_Straight{ToPlayer()});
    }
  }
};
AT_START(registerController<Sentry>(30015, "Death Move Skill01"));

}  // namespace

}  // namespace game
