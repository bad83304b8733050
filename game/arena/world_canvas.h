// Widgets that lie in the arena: the hero's bar, pointers to what is out of sight. A pixel of theirs is one of the
// screen's at the usual height of the camera.
#pragma once

#include "engine/scene/object.h"
#include "game/engine.h"

namespace game {

class WorldCanvas {
 public:
  static constexpr int Above = 90;                          // everything that stands in the arena
  explicit WorldCanvas(Object* parent, int order = Above);  // 0: among it, by its height
  Object* Push(std::string_view layout, vec2 at);           // none when there is no such layout
  static void place(Object& widget, vec2 at, float height = 0);

 private:
  Ref<Object> canvas_;
};

}  // namespace game
