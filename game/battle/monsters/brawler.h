// Heavy bosses that stomp around themselves or punch from afar.
#pragma once

#include "game/battle/monsters/acting_monster.h"

namespace game {

class Brawler : public ActingMonster {
 protected:
  static constexpr int LandingSound = 42;

  // A circle shows how far the stomp reaches. Plays "Jump", which has to be the rig's "Stomp" and to send "Land".
  Act Stomp(const WeaponData& weapon);

  // Winds up, while a box shows the way, and flies behind its fist. In the last moment the box turns no longer.
  struct Blow {
    float windUp, speed;
  };
  Act Punch(Blow blow);

 private:
  Act PullBack(float windUp);
};

}  // namespace game
