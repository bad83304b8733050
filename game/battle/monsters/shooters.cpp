// Sergeant Cob, Auntie Urn and Loud Pan, three bosses that follow the hero for a while, then stop and fire.
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

class Shooter : public ActingMonster {
 protected:
  vec2 Muzzle() const { return position() - vec2(0, 2); }

  Act Approach(float later = 0) { return FollowToThrow(float(GetParam("MoveTime")), 1, later); }
  void FireAimed(const WeaponData& weapon, int count, float spacing) {
    FireFan(weapon, Muzzle(), AimFrom(Muzzle()), count, spacing);
  }
};

class RingShooter : public Shooter {  // a fan, or a ring of six or four shots
  Act Fight() override {
    enum { Fan, CloseRing, WideRing };
    const WeaponData weapon = GetWeaponData("WeaponIndex");
    WeightRandomCount volleys(WeightRandomCount::AnyCount, 3);
    for (;;) {
      co_await Approach();
      switch (volleys.GetRandom()) {
        case Fan:
          FireAimed(weapon, weapon.row->Trajectory, 25);
          break;
        case CloseRing:
          FireRing(weapon, Muzzle(), float(chance().pick(0, 360)), 6);
          break;
        case WideRing:
          FireRing(weapon, Muzzle(), float(chance().pick(0, 360)), 4);
          break;
      }
      co_await Wait(2);
    }
  }
};

class CallingShooter : public Shooter {  // two fans, the second one narrower; then it summons others
  Act Fight() override {
    const WeaponData weapon = GetWeaponData("WeaponIndex");
    Crowd crowd = GetCrowd(true);
    for (;;) {
      for (const int fewer : {0, 1}) {
        co_await Approach();
        FireAimed(weapon, weapon.row->Trajectory - fewer, 12);
        co_await Wait(0.5f);
      }
      co_await Approach(Lifting);
      co_await Call(crowd, 1);
    }
  }
};

class SpiralShooter : public Shooter {  // three rings, quick or slow, each turned a little; or a fan
  Act Fight() override {
    enum { Quick, Slow, Aimed };
    const WeaponData quick = GetWeaponData("WeaponId1"), slow = GetWeaponData("WeaponId2");
    const WeaponData aimed = GetWeaponData("WeaponId3");
    WeightRandomCount attacks(2, 3);
    for (;;) {
      const int attack = attacks.GetRandom();
      const float between = attack == Quick ? 0.3f : 0.4f;
      co_await Approach(attack == Aimed ? 0 : between);
      if (attack == Aimed) {
        FireAimed(aimed, 5, 20);
      } else {
        const float first = MathVek::RandomAngle();
        for (const float turn : {20, 10, 0}) {
          co_await Wait(between);
          FireRing(attack == Quick ? quick : slow, Muzzle(), first + turn, 12);
        }
      }
      co_await Wait(1.5f);
    }
  }
};

AT_START(registerController<RingShooter>(30018, "Death Move Skill01") &&
         registerController<CallingShooter>(30019, "Death Move Skill01") &&
         registerController<SpiralShooter>(30023, "Death Move Skill01"));

}  // namespace

}  // namespace game
