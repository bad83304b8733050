// Ringmaster Canvas, a boss that dashes at the hero. If the hero is then left or right of it, it sprays bullets or
// fires three fans.
#include "engine/base/random.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/framework/weight_random.h"

namespace game {

namespace {

class SideSprayer : public ActingMonster {
  Act Fight() override {
    const WeaponData stream = GetWeaponData("WeaponId1"), fan = GetWeaponData("WeaponId2");
    WeightRandomCount attacks(2, 2);
    for (;;) {
      PlayAnimation("Move01", true);
      co_await Follow(2);
      SetAnimationSpeed(2);
      co_await Dash(ToPlayer(), 1.2f, 4);
      SetAnimationSpeed(1);

      constexpr float steep = 0.5f;  // more than 60 degrees up or down
      if (std::abs(ToPlayer().x) <= steep) continue;
      Face(ToPlayer());
      const float side = data().FacingRight ? 90 : 270;
      constexpr vec2 muzzle(3.6f, 1);
      if (attacks.GetRandom() == 0) {
        PlayAnimation("Skill01_1", false);
        co_await AnimationEnd();
        PlayAnimation("Skill01_2", true);
        for (int i = 0; i < 15; ++i) {
          co_await Wait(0.1f);
          FireFan(stream, Beside(muzzle), side + chance().range(-45, 45), 1, 0);
        }
        PlayAnimation("Skill01_3", false);
      } else {
        PlayAnimation("Skill01", false);
        co_await Wait(0.7f);
        for (int i = 0; i < 3; ++i) {
          co_await Wait(0.15f);
          FireFan(fan, Beside(muzzle), side, 10, 15);
        }
      }
      co_await AnimationEnd();
    }
  }
};
AT_START(registerController<SideSprayer>(30033, "Death Move01 Skill01 Skill01_1 Skill01_2 Skill01_3"));

}  // namespace

}  // namespace game
