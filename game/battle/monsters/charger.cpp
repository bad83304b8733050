// Lord Broccoli, a boss that follows the hero for a while, then rushes three times.
#include "engine/base/random.h"
#include "game/battle/monsters/acting_monster.h"

namespace game {

namespace {

class Charger : public ActingMonster {
  Act Fight() override {
    for (;;) {
      PlayAnimation("Move", true);
      co_await Follow(chance().range(3, 5));
      for (int i = 0; i < 3; ++i) co_await Charge({.creep = 0.2f, .speed = 3});
    }
  }
};
AT_START(registerController<Charger>(30006, "Death Move Skill02_1 Skill02_2"));

}  // namespace

}  // namespace game
