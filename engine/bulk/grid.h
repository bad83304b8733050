// Who stands near whom, for thousands of bodies on the ground.
//
// Once a frame fill() sorts the bodies into cells, by counting them. The cells of a strip lie one after the other, so the
// neighbours of a place are a few unbroken runs of bodies, tested eight at a time. Strips are deep enough that two of
// them hold everything within the usual reach. Bodies larger than usual lie behind the others, outside the cells, and
// are compared with everybody.
//
// Bodies are called by their row in the arrays given to fill(). What a question answers is good until the next one.
#pragma once

#include <span>
#include <vector>

#include "engine/bulk/lanes.h"
#include "engine/bulk/sieve.h"

namespace engine {

class Grid {
 public:
  // body: the usual radius. reach: how far a shape that looks for bodies usually extends from its place.
  // span: the side of the square that is cut into cells; what stands outside counts as standing on its border.
  Grid(float body, float reach, float span = 120);

  void fill(std::span<const vec2> at, std::span<const float> radius, vec2 centre);

  // Bodies touched by shapes that extend up to `reach` from their places. test(seeker, x, z, radius) compares one shape
  // with eight bodies, given relative to its place, and answers the mask of those it touches.
  using Touches = Sieve<int, int>;  // seeker, body
  template <class Test>
  const Touches& touched(std::span<const vec2> from, float reach, Test&& test) {
    look(from, reach);
    touches_.begin(runs_.size() * lanes);
    const int *who = runs_.column<0>(), *first = runs_.column<1>(), *end = runs_.column<2>();
    for (size_t i = 0; i < runs_.size(); ++i) {
      const int seeker = who[i], body = first[i];
      const Ints hit = test(seeker, load(&x_[body]) - from[seeker].x, load(&z_[body]) - from[seeker].y, load(&radius_[body]));
      touches_.pour(hit & (laneNumbers + body < end[i]), seeker, load(&row_[body]));
    }
    return touches_;
  }

  // All pairs of bodies that overlap and do not stand on the very same place.
  using Overlaps = Sieve<int, int, float, float, float>;  // a, b, the way from b to a in x and z, the sum of their radii
  const Overlaps& overlaps();

 private:
  Ints columnOf(Floats x) const;
  Ints stripOf(Floats z) const;
  void open(float far);
  void cut(int seekers, int strips);
  void look(std::span<const vec2> from, float reach);

  float body_, span_, depth_, width_;
  int columns_, strips_;
  vec2 corner_{0};
  std::vector<int> cells_;  // the first body of each, strip by strip, and of the large ones at the end
  std::vector<int> windows_, views_;

  int small_ = 0, count_ = 0;  // bodies in cells, and with the large ones behind them
  std::vector<float> x_, z_, radius_;
  std::vector<int> row_, cellOf_;

  Sieve<int, int, int> runs_;  // who is to be compared with up to eight bodies, from where on, and where they end
  Touches touches_;
  Overlaps overlaps_;
};

}  // namespace engine
