// Shapes in which monsters attack together, beside the ring that is always topped up. They form out of sight.
#pragma once

#include <vector>

#include "game/battle/systems/components.h"

namespace game {

class Battle;

enum class Formation {  // column "Formation" of Wave
  Bunch,                // at one of the wave's points, as flush_pos.h has it
  Ring,                 // closes in from all sides on where he stands, and passes; only where the arena is open
  Wall,                 // as wide as the picture and wider, with a gap to slip through
  Herd,                 // a few abreast, right through where he stands
  Pincers               // two walls without a gap, from opposite sides
};

struct Squad {
  std::vector<vec2> positions;
  EntityBehaviourType type;
};
std::vector<Squad> FormUp(const Battle& battle, Formation formation, int count);

}  // namespace game
