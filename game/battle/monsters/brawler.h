// Heavy bosses that stomp around themselves or punch from afar.
#pragma once

#include "game/battle/monsters/acting_monster.h"

namespace game {

class Brawler : public ActingMonster {
 protected:
  // A circle warns of the stomp's reach. Plays "Jump", which has to be the rig's "Stomp" and send "Land".
  Act Stomp(const WeaponData& weapon);

  // Winds up while a box shows the way, then flies behind its fist.
  struct Blow {
    float windUp, speed;
    float unturned = 0;  // the last seconds of winding up, in which it no longer turns after the hero
  };
  Act Punch(Blow blow);

 private:
  Act PullBack(float after);
};

}  // namespace game
