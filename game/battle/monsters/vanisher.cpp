// The Gilded Purse, a boss that follows the hero, vanishes in a ring of bullets, and comes back in another one where
// the hero was.
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/acting_monster.h"

namespace game {

namespace {

class Vanisher : public ActingMonster {
  Act Fight() override {
    const WeaponData weapon = GetWeaponData("WeaponId");
    for (;;) {
      co_await Follow(3);
      Burst(weapon);
      co_await ComeUp(battle().player->Position, 1.5f, 3);
      NavmeshEnable(false);  // it pushes nobody away yet
      Burst(weapon);
      co_await Wait(0.5f);
      NavmeshEnable(true);
    }
  }

  void Burst(const WeaponData& weapon) {
    battle().view.PlaySound(VolleySound);
    FireRing(weapon, position(), AimFrom(position()), 18);
  }
};
AT_START(registerController<Vanisher>(30016, "Death"));

}  // namespace

}  // namespace game
