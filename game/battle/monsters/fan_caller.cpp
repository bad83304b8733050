// Old Headstone, a boss that either fires a fan or summons others into the arena; neither more than twice in a row.
#include "game/battle/core/battle.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/framework/weight_random.h"

namespace game {

namespace {

class FanCaller : public ActingMonster {
  Act Fight() override {
    enum { Firing, Calling };
    const WeaponData weapon = GetWeaponData("WeaponId");
    Crowd crowd = GetCrowd(true);
    WeightRandomCount skills(2);
    skills.Add(Firing, 10), skills.Add(Calling, 10);

    for (;;) {
      if (skills.GetRandom() == Firing) {
        co_await FollowToThrow(2);
        Face(ToPlayer());
        battle().view.PlaySound(VolleySound);
        FireFan(weapon, AtHand({0.8f, 0.2f}), AimFrom(position()), 3, 20);
      } else {
        co_await Follow(2);
        co_await Call(crowd, 2);
      }
    }
  }
};
AT_START(registerController<FanCaller>(30001, "Death Move Skill01"));

}  // namespace

}  // namespace game
