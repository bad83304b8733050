// Shapes in which monsters attack together, beside the ring that is always topped up. They form out of sight, and each
// leaves a way out that can be seen from where the hero stands.
#pragma once

#include <vector>

#include "game/battle/systems/components.h"

namespace game {

class Battle;

enum class Formation {  // column "Formation" of Wave
  Bunch,                // at one of the wave's points, as flush_pos.h has it
  Ring,                 // closes in on where he stands, but for an opening, and passes; only where the arena is open
  Wall,                 // as wide as the picture and wider, with a gap to slip through
  Herd,                 // a few abreast, right through where he stands
  Pincers               // half a wall from here, the other half from there; between them a lane stays free
};

struct Squad {
  std::vector<vec2> positions;
  EntityBehaviourType type;
};
std::vector<Squad> FormUp(Battle& battle, Formation formation, int count);

}  // namespace game
