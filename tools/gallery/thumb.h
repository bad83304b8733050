// Steers the hero of a page: with a thumb or the mouse anywhere on the screen, the arrow keys, or W, A, S and D.
#pragma once

#include "engine/base/maths.h"
#include "engine/scene/component.h"
#include "game/engine.h"

namespace game {

class Thumb final : public Component {
 public:
  vec2 way() const;  // length 1 or 0

 protected:
  void frame(float) override;

 private:
  bool down_ = false;
  int pointer_ = 0;
  vec2 base_{0}, way_{0};
};

}  // namespace game
