// Baron Gourd, a boss that throws a rock, summons others into the arena, or rushes to the arena's edge and scatters
// stones there.
#include "engine/base/random.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/framework/weight_random.h"

namespace game {

namespace {

// Follows the hero for a random 3 to 5 seconds, awaits one attack, and repeats. Weapons, crowd and
// the number of rushes are set up before the loop and kept for the whole fight.
class StoneScatterer : public ActingMonster {
  Act Fight() override {
    enum { Throwing, Calling, Rushing };
    const WeaponData stones = GetWeaponData("WeaponId1"), rock = GetWeaponData("WeaponId2");
    Crowd crowd = GetCrowd(false);
    WeightRandomCount skills(WeightRandomCount::AnyCount, 3);
    // ChargeTime is a number of rushes, not seconds; 0 or less still gives one.
    const int charges = std::max(int(GetParam("ChargeTime")), 1);

    for (;;) {
      PlayAnimation("Move", true);
      co_await Follow(chance().range(3, 5));
      switch (skills.GetRandom()) {
        case Rushing:
          for (int i = 0; i < charges; ++i) {
            co_await Charge({.creep = 0.5f, .speed = 5, .where = Rush::ToArenaEdge});
            // Comes after the awaited rush, so the stones start from where it ended, once per
            // rush.
            Scatter(stones);
          }
          break;
        case Throwing:
          PlayAnimation("Skill01", false);
          co_await Wait(0.8f);
          FireFan(rock, GetPartPosition("ShiTou"), AimFrom(position()), 1, 0);
          co_await Wait(1);
          break;
        case Calling:
          // With no room for more it skips the attack and goes straight back to following.
          if (!HasRoom(crowd)) break;
          PlayAnimation("Skill01_2", true);
          co_await Call(crowd, 2);
          break;
      }
    }
  }
};
AT_START(registerController<StoneScatterer>(30055, "Death Move Skill01 Skill01_2 Skill02_1 Skill02_2"));

}  // namespace

}  // namespace game
