// A firecracker: it hurts all enemies in view.
#pragma once

namespace game {

class Battle;

void ExplodeScreenBomb(Battle& battle);

}  // namespace game
