// Sergeant Stew, a boss that stands still and fires at the hero in three ways, never in the same way twice in a row: a
// fan, slow shots that are each aimed anew, and quick ones that are only aimed once.
#include <cmath>

#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

class Marksman : public ActingMonster {
  Act Fight() override {
    enum { Fan, Aimed, Burst };
    constexpr vec2 muzzle(0.8f, 0.2f);
    constexpr float betweenAimed = 0.5f, betweenQuick = 0.15f;
    const float pause = float(GetParam("CreateBulletInterval"));
    const WeaponData weapon = GetWeaponData("WeaponIndex");
    const int shots = std::max(weapon.row->Trajectory, 1);
    WeightRandomCount attacks(1, 3);

    for (;;) {
      const int attack = attacks.GetRandom();
      co_await FollowToThrow(pause, 0, attack == Fan ? 0 : attack == Aimed ? betweenAimed : betweenQuick);
      switch (attack) {
        case Fan:
          FireFan(weapon, AtHand(muzzle), AimFrom(position()) - 10, shots, 20);
          break;
        case Aimed:
          for (int i = 0; i < shots; ++i) {
            co_await Wait(betweenAimed);
            Face(ToPlayer());
            Fire(weapon, AtHand(muzzle), BulletParam_Straight{ToPlayer()});
          }
          break;
        case Burst: {
          const vec2 from = AtHand(muzzle), way = ToPlayer();
          for (long left = std::lrint(1.5 * shots); left > 0; --left) {
            co_await Wait(betweenQuick);
            Fire(weapon, from, BulletParam_Straight{way});
          }
          break;
        }
      }
    }
  }
};
AT_START(registerController<Marksman>(30020, "Death Move Skill01"));

}  // namespace

}  // namespace game
