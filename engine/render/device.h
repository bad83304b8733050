// The little that this folder needs of OpenGL ES 3, drawing into whatever is bound.
#pragma once

#include <string>

#include "engine/render/brush.h"

namespace engine {

struct Lens {  // from the plane that is drawn to the picture, which reaches from −1 to 1
  vec2 scale, shift;
};

class Stream {  // vertices on the card
 public:
  void send(const Sketch& sketch);
  void draw(const Lens& lens) const;

 private:
  std::vector<Strip> strips_;
  uint32_t layout_ = 0, vertices_ = 0;
};

}  // namespace engine
