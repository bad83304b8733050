// A vertex buffer with a sketch, on the graphics card.
#pragma once

#include "engine/render/brush.h"
#include "engine/render/program.h"

namespace engine {

class Stream {
 public:
  void send(const Sketch& sketch);
  void draw(const Lens& lens) const { draw(lens, 0, strips_.size()); }
  void draw(const Lens& lens, size_t from, size_t to) const;  // a range of its strips

 private:
  std::vector<Strip> strips_;
  std::vector<size_t> starts_;  // first vertex of each strip
  uint32_t layout_ = 0, vertices_ = 0;
};

}  // namespace engine
