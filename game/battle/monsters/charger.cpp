// Lord Broccoli, a boss that follows the hero for a while, then rushes three times. If its row names a weapon, it fires
// that at the end of each rush.
#include "engine/base/random.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/tables/entity.h"

namespace game {

namespace {

class Charger : public ActingMonster {
  Act Fight() override {
    std::optional<WeaponData> weapon;
    if (row().ControllerParam.has("WeaponId")) weapon = GetWeaponData("WeaponId");
    for (;;) {
      PlayAnimation("Move", true);
      co_await Follow(chance().range(3, 5));
      for (int i = 0; i < 3; ++i) {
        co_await Charge({.creep = 0.2f, .speed = 3});
        if (weapon) Scatter(*weapon);
      }
    }
  }
};
AT_START(registerController<Charger>(30006, "Death Move Skill02_1 Skill02_2"));

}  // namespace

}  // namespace game
