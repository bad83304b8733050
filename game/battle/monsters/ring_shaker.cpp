// Old Conch, a boss that follows the hero, then shakes three rings off itself, spits in all directions, or fires a fan.
#include "game/battle/core/battle.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"
#include "game/tables/entity.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

// Alternates 1.5 seconds of following with one attack picked by skills, for as long as the fight
// lasts. The weapons are read once, before the loop, from the controller's parameters, with ids in
// the code to fall back on. Spit is a step of its own that Fight awaits ten times, so its wait of
// 0.1 seconds sets the rate of fire.
class RingShaker : public ActingMonster {
  Act Fight() override {
    enum { Shaking, Spitting, Firing };
    const JsonObject& params = row().ControllerParam;
    const WeaponData shaken = GetWeaponData(params.whole("ShakeWeaponId", 50032));
    const WeaponData spat = GetWeaponData(params.whole("BreathWeaponId", 50020));
    const WeaponData aimed = GetWeaponData(params.whole("RotateWeaponId", 50020));
    WeightRandomCount skills(3, 3);

    for (;;) {
      PlayAnimation("Move", true);
      co_await Follow(1.5f);
      switch (skills.GetRandom()) {
        case Shaking: {
          PlayAnimation("Skill03", false);
          co_await Follow(0.4f, 0);
          const float first = MathVek::RandomAngle();
          // The rings start 20, 10 and 0 degrees past one random angle: 50 gives 70, 60 and 50.
          // Twelve shots share a circle at 30 degrees, so steps of 10 aim each ring into the gaps
          // of the others.
          for (const float turn : {20, 10, 0}) {
            co_await Follow(0.3f, 0);
            FireRing(shaken, position() - vec2(0, 2), first + turn, 12);
          }
          break;
        }
        case Spitting:
          PlayAnimation("Skill02", true);
          for (int i = 0; i < 10; ++i) co_await Spit(spat);
          co_await Wait(1);
          break;
        case Firing:
          co_await Wait(0.1f);
          Face(ToPlayer());
          PlayAnimation("Skill02", false);
          // A weapon with a Trajectory of 1 or less still fires one shot, straight at the hero.
          if (aimed.row->Trajectory > 1) {
            Scatter(aimed);
          } else {
            FireFan(aimed, position(), AimFrom(position()), 1, 0);
          }
          co_await Wait(1);
          break;
      }
    }
  }

  Act Spit(const WeaponData& weapon) {  // in any direction; the box stays longer than the shot
    constexpr float length = 15, shown = 0.7f;
    // Box and shot share this angle, so the box shows the shot's real path.
    const float angle = MathVek::RandomAngle(), width = row().Scale * row().ColliderRadius;
    battle().view.ShowWarningBox(
        {.at = position(), .start = {width, 1}, .finish = {width, length}, .angle = angle, .seconds = shown});
    co_await Wait(0.1f);
    Fire(weapon, position(), BulletParam_Straight{MathVek::GetDirection(angle)});
  }
};
AT_START(registerController<RingShaker>(30053, "Death Move Skill02 Skill03"));

}  // namespace

}  // namespace game
