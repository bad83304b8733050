// Things of the arena side by side, each in a numbered field with its name above it.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/object.h"
#include "game/engine.h"

namespace game {

class Wall {
 public:
  Wall(vec2 field, int columns);         // units
  vec2 add(const std::string& name);     // the middle of its field
  void look(const std::string& number);  // at the whole wall, or closely at that field

 private:
  vec2 middleOf(int number) const;
  vec2 field_;
  int columns_, count_ = 0;
  Ref<Object> labels_;
};

}  // namespace game
