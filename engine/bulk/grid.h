// Who stands near whom, for thousands of bodies on the ground: a uniform grid.
//
// Once a frame fill() sorts the bodies into cells, by counting them. The cells of a strip lie one after the other, so
// what somebody sees is one unbroken run of bodies in each of the strips around him, usually two, and is tested eight
// at a time. The few large bodies lie behind the others, outside the cells, and are compared with everybody.
//
// Bodies are called by their row in the arrays given to fill(). Answers are good until the next question.
#pragma once

#include <span>
#include <vector>

#include "engine/bulk/lanes.h"
#include "engine/bulk/rows.h"
#include "engine/bulk/sieve.h"

namespace engine::bulk {

class Grid {
 public:
  // body: a radius that only few exceed. reach: how far from its place a shape that looks for bodies usually touches
  // their borders. span: the side of the square that is cut into cells; what stands outside counts as on its border.
  Grid(float body, float reach, float span = 80);

  void fill(std::span<const vec2> at, std::span<const float> radius, vec2 centre);

  // Bodies touched by shapes, none of which reaches further than `reach` from its place. test(seeker, x, z, radius)
  // compares one shape with eight bodies, given relative to its place, and answers the mask of those it touches.
  struct Touches {
    size_t count;
    const int* seeker;
    const int* body;
  };
  template <class Test>
  Touches touched(std::span<const vec2> from, float reach, Test&& test) {
    look(from, reach);
    masks_.resize(runs_.size());
    const int* who = runs_.column<0>();
    const int* run = runs_.column<1>();
    for (size_t i = 0; i < runs_.size(); ++i) {
      const int seeker = who[i], body = firstOf(run[i]);
      const vec2 at = from[size_t(seeker)];
      const Ints hit = test(seeker, load(&x_[body]) - at.x, load(&z_[body]) - at.y, load(&radius_[body]));
      masks_[i] = bits(hit & isIn(run[i]));
    }
    // One run in ten touches somebody. To pour all of them would cost as much as the tests.
    rowsWhere(touching_, masks_.size(), [&masks = masks_](size_t i) { return masks[i] != 0; });
    touches_.begin(touching_.size() * lanes);
    for (const int i : touching_) touches_.pour(masks_[size_t(i)], who[i], load(&row_[firstOf(run[i])]));
    return {touches_.size(), touches_.column<0>(), touches_.column<1>()};
  }

  // All pairs of bodies that overlap. Up to the next multiple of eight the arrays go on with rows of some body.
  struct Overlaps {
    size_t count;
    const int* a;
    const int* b;
  };
  Overlaps overlaps();

 private:
  Ints columnOf(Floats x) const;
  Ints stripOf(Floats z) const;
  void open(float far);
  void look(std::span<const vec2> from, float reach);
  void cut(int seekers, int strips, size_t more);

  // Bodies in a row: the first in the lower half of a number, in the upper one how many they are.
  static int runOf(int first, int count) { return first | count << 16; }
  static int firstOf(int run) { return run & 0xffff; }
  static Ints isIn(int run) { return (laneNumbers << 16 | 0xffff) < run; }  // of the next eight

  float body_, span_, depth_, width_;  // the last two: of a cell
  float stripsAUnit_, columnsAUnit_;   // their inverse
  int columns_, strips_;
  vec2 corner_{0};
  std::vector<int> cells_;  // the first body of each, strip by strip, then that of the large ones
  std::vector<int> views_;  // what is seen from each cell, see open()
  float opened_ = -1;       // how far they see

  int small_ = 0, count_ = 0;  // bodies in cells, and with the large ones behind them
  float widest_ = 0;           // of those in cells
  std::vector<float> x_, z_, radius_;
  std::vector<int> row_, cellOf_;

  std::vector<int> seen_;        // for every eight seekers the views in their strips
  Sieve<int, int> runs_;         // who is to be compared with the first eight of which run
  std::vector<unsigned> masks_;  // for each run which of the eight he touches
  std::vector<int> touching_;    // the runs in which he touches any
  Sieve<int, int> touches_;
  Sieve<int, int> overlaps_;
};

}  // namespace engine::bulk
