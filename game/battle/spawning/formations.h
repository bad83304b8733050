// Shapes in which monsters attack together, in addition to the ring that is always topped up. They form out of view.
// Each leaves a way out that the player can see, and passes a hero who stands at a wall.
#pragma once

#include <vector>

#include "game/battle/systems/components.h"

namespace game {

class Battle;

enum class Formation {  // column "Formation" of Wave
  Bunch,                // at one of the wave's points; see flush_pos.h
  Ring,                 // closes in on the hero's position, with one opening, and passes; only in open arenas
  Wall,                 // wider than the picture, with a gap to slip through
  Herd,                 // a few abreast, right through the hero's position
  Pincers               // half a wall from each of two opposite sides; a lane between the halves stays free
};

struct Squad {
  std::vector<vec2> positions;
  EntityBehaviourType type;
};
std::vector<Squad> FormUp(Battle& battle, Formation formation, int count);

}  // namespace game
