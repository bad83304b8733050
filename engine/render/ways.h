// Positions of a frame ago, so that pictures between two frames show everything on its way (engine/app/beat.h). Objects
// in the arena do this by themselves. If you draw a crowd, keep a Ways for it:
//
//   ways.begin();                                          // each frame
//   for (…) ways.add(number, id, place);
//   seen.push_back({.at = ways.seen(number, id, place)});  // in onPicture
//
// New things, and things that jumped further than they can move in a frame, appear at once in their new place.
#pragma once

#include <cstdint>
#include <glm/geometric.hpp>
#include <vector>

#include "engine/app/beat.h"
#include "engine/app/frame.h"
#include "engine/base/maths.h"

namespace engine {

class Ways {
 public:
  void begin() {
    ++round_;
    frame_ = now().frame;
  }
  void add(size_t number, uint64_t id, vec2 at) {  // number: small, may be reused; id: unique
    if (number >= all_.size()) all_.resize(number + number / 2 + 1);
    Way& way = all_[number];
    const bool stayed = way.id == id && way.round + 1 == round_;
    way = {id, round_, stayed ? way.to : at, at};
  }
  vec2 seen(size_t number, uint64_t id, vec2 at) const {
    constexpr float leap = 2;  // units; nothing is this fast, so a larger step is a jump
    if (frame_ != now().frame || number >= all_.size())
      return at;  // while the game is paused, nothing is between two frames
    const Way& way = all_[number];
    const vec2 back = way.from - way.to;
    if (way.id != id || way.round != round_ || glm::dot(back, back) > leap * leap) return at;
    return at + back * (1 - pictureShare);
  }

 private:
  struct Way {
    uint64_t id = 0, round = 0;
    vec2 from{0}, to{0};
  };
  std::vector<Way> all_;
  uint64_t round_ = 1, frame_ = 0;
};

}  // namespace engine
