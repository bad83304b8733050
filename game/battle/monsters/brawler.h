// Heavy bosses that stomp around themselves or punch from afar.
#pragma once

#include "game/battle/monsters/acting_monster.h"

namespace game {

class Brawler : public ActingMonster {
 protected:
  static constexpr int LandingSound = 42;

  // A circle shows how far the stomp reaches.
  Act Stomp(const WeaponData& weapon);

  // Winds up, while a box shows the way, and flies behind its fist.
  struct Blow {
    float windUp, unturned, speed;
  };
  Act Punch(Blow blow);
};

}  // namespace game
