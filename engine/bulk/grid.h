// Neighbour search for thousands of bodies on the ground, with a uniform grid.
//
// Call fill() once a frame: it sorts the bodies into cells by counting them. The cells of a strip are adjacent in
// memory, so each seeker sees one unbroken run of bodies in each strip around it, usually in two, and tests eight
// bodies at a time. The few large bodies come after the others, outside the cells, and are compared with every seeker.
//
// A body is identified by its row in the arrays given to fill(). Results are valid until the next query.
#pragma once

#include <span>
#include <vector>

#include "engine/bulk/lanes.h"
#include "engine/bulk/rows.h"
#include "engine/bulk/sieve.h"

namespace engine::bulk {

class Grid {
 public:
  // body: a radius that few bodies exceed. reach: how far a searching shape usually extends from its position. span:
  // the side of the square that is divided into cells; bodies outside count as on its border.
  Grid(float body, float reach, float span = 80);

  void fill(std::span<const vec2> at, std::span<const float> radius, vec2 centre);

  // Bodies touched by shapes, none of which extends further than `reach` from its position. test(seeker, x, z, radius)
  // compares one shape with eight bodies, given relative to its position, and returns the mask of those that it
  // touches.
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
    // One run in ten has a touched body. Pouring all runs would cost as much as the tests.
    rowsWhere(touching_, masks_.size(), [&masks = masks_](size_t i) { return masks[i] != 0; });
    touches_.begin(touching_.size() * lanes);
    for (const int i : touching_) touches_.pour(masks_[size_t(i)], who[i], load(&row_[firstOf(run[i])]));
    return {touches_.size(), touches_.column<0>(), touches_.column<1>()};
  }

  // All pairs of bodies that overlap. The arrays are padded with valid rows up to the next multiple of eight.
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

  // A run of bodies as one number: the first row in the lower half, their count in the upper half.
  static int runOf(int first, int count) { return first | count << 16; }
  static int firstOf(int run) { return run & 0xffff; }
  static Ints isIn(int run) { return (laneNumbers << 16 | 0xffff) < run; }  // which of the next eight

  float body_, span_, depth_, width_;  // the last two: size of a cell
  float stripsAUnit_, columnsAUnit_;   // its inverse
  int columns_, strips_;
  vec2 corner_{0};
  std::vector<int> cells_;  // first row of each cell, strip by strip, then of the large bodies
  std::vector<int> views_;  // the run that is seen from each cell, see open()
  float opened_ = -1;       // the distance for which views_ is filled

  int small_ = 0, count_ = 0;  // bodies in cells; all bodies
  float widest_ = 0;           // largest radius in cells
  std::vector<float> x_, z_, radius_;
  std::vector<int> row_, cellOf_;

  std::vector<int> seen_;        // for every eight seekers, what they see in each strip
  Sieve<int, int> runs_;         // a seeker and up to eight bodies to compare it with
  std::vector<unsigned> masks_;  // for each run, which of the eight are touched
  std::vector<int> touching_;    // runs with any touched body
  Sieve<int, int> touches_;
  Sieve<int, int> overlaps_;
};

}  // namespace engine::bulk
