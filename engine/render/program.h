// Programs of the graphics card, and the mapping of a plane to the picture.
#pragma once

#include <cstdint>
#include <string>

#include "engine/base/maths.h"

namespace engine {

struct Lens {  // from the plane to the picture, where coordinates are −1 … 1
  vec2 scale, shift;
};

class Program {
 public:
  Program(std::string_view corners, std::string_view pixels);  // errors are logged, and the program draws nothing
  int uniform(const char* name) const;
  void use(const Lens& lens) const;

 private:
  uint32_t name_;
  int lens_;
};

}  // namespace engine
