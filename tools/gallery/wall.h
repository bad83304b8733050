// Shows things of the arena side by side, each in a numbered field with a title above it.
#pragma once

#include <string>

#include "engine/scene/object.h"
#include "game/engine.h"

namespace game {

class Wall {
 public:
  Wall(vec2 field, int columns);         // units
  vec2 add(const std::string& name);     // returns the centre of the new field
  void look(const std::string& number);  // shows that field closely; without a number, the whole wall

 private:
  vec2 middleOf(int number) const;
  vec2 field_;
  int columns_, count_ = 0;
  Ref<Object> labels_;
};

}  // namespace game
