// Shaders, the programs of the graphics card, and how a plane comes onto the picture.
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/maths.h"

namespace engine {

struct Lens {  // from the plane that is drawn to the picture, which reaches from −1 to 1
  vec2 scale, shift;
};

class Program {
 public:
  Program(std::string_view corners, std::string_view pixels);  // a fault is logged, and nothing drawn
  int uniform(const char* name) const;
  void use(const Lens& lens) const;

 private:
  uint32_t name_;
  int lens_;
};

}  // namespace engine
