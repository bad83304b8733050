// Widgets that lie in the arena: the hero's bar, arrows to things out of view. Their pixels are as large as those of
// the screen when the camera is at its usual height.
#pragma once

#include "engine/scene/object.h"
#include "game/engine.h"

namespace game {

class WorldCanvas {
 public:
  static constexpr int Above = 90;                          // drawn above everything in the arena
  explicit WorldCanvas(Object* parent, int order = Above);  // 0: within it, by height
  Object* Push(std::string_view layout, vec2 at);           // none when there is no such layout
  static void Place(Object& widget, vec2 at, float height = 0);

 private:
  Ref<Object> canvas_;
};

}  // namespace game
