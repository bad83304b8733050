// General Coconut, a boss that throws a heavy rock, or lighter ones in a row, or rushes at the hero three times.
#include "engine/base/random.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/framework/weight_random.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

// Follows the hero for a random 3 to 5 seconds, then awaits one of three attacks, and starts
// again. Both kinds of rock go through Throw, which aims at the moment of release and not when the
// animation starts.
class RockThrower : public ActingMonster {
  Act Fight() override {
    enum { Heavy, Light, Rushing };
    const WeaponData heavy = GetWeaponData("WeaponId1"), light = GetWeaponData("WeaponId2");
    WeightRandomCount skills(WeightRandomCount::AnyCount, 3);
    for (;;) {
      PlayAnimation("Move", true);
      co_await Follow(chance().range(3, 5));
      switch (skills.GetRandom()) {
        case Rushing:
          for (int i = 0; i < 3; ++i) co_await Charge({.creep = 0.5f, .speed = 3});
          break;
        case Heavy:
          PlayAnimation("Skill01", false);
          co_await Wait(0.8f);
          Throw(heavy);
          co_await Wait(1);
          break;
        case Light:
          // Here Trajectory counts throws, not shots side by side: 4 means four throws, 0.3
          // seconds apart, and 0 still gives one.
          for (int left = std::max(light.row->Trajectory, 1); left > 0; --left) {
            PlayAnimation("Skill01_1", false);
            co_await Wait(0.3f);
            Throw(light);
          }
          break;
      }
    }
  }

  void Throw(const WeaponData& rock) {
    const vec2 hand = GetPartPosition("ShiTou");
    // The angle is measured from the hand, where the rock starts; measured from the body it would
    // pass beside the hero.
    FireFan(rock, hand, AimFrom(hand), 1, 0);
  }
};
AT_START(registerController<RockThrower>(30048, "Death Move Skill01 Skill01_1 Skill02_1 Skill02_2"));

}  // namespace

}  // namespace game
