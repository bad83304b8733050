// A firecracker: it hurts all who are in view.
#pragma once

namespace game {

class Battle;

void ExplodeScreenBomb(Battle& battle);

}  // namespace game
