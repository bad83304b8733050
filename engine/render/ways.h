// Where things were a frame ago, so that pictures between two frames show each on its way from there
// (engine/app/beat.h). What stands in the arena as an object glides by itself; whoever draws a crowd keeps its ways:
//
//   ways.begin();                                          // each frame
//   for (…) ways.add(number, id, place);
//   seen.push_back({.at = ways.seen(number, id, place)});  // in onPicture
//
// Who has just come, or went so far that he must have been put there, is seen there at once.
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
  void add(size_t number, uint64_t id, vec2 at) {  // the number is small; the id tells one who has it from the next
    if (number >= all_.size()) all_.resize(number + number / 2 + 1);
    Way& way = all_[number];
    const bool stayed = way.id == id && way.round + 1 == round_;
    way = {id, round_, stayed ? way.to : at, at};
  }
  vec2 seen(size_t number, uint64_t id, vec2 at) const {
    constexpr float leap = 2;  // units: nothing is so quick in one frame
    if (frame_ != now().frame || number >= all_.size())
      return at;  // of a game that stands still, nothing is on its way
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
