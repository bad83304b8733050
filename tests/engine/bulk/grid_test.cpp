/*
 * Compares the grid's fast search with plain loops over all pairs, and a search for rows with a
 * plain loop over them. Both sides of a grid test are gathered in sets of index pairs, which makes
 * the order of the results irrelevant. As a set hides duplicates, the raw count is compared too.
 * The random places come from a fixed seed per case, so a failure repeats.
 */
#include "engine/bulk/grid.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/base/random.h"
#include "engine/bulk/rows.h"

using namespace engine;
using namespace engine::bulk;

// Crowds of all densities, on and off the cells, among them bodies that are larger than usual.
TEST(Grids, FindWhatComparingEverybodyFinds) {
  const struct {
    int bodies, large;
    float spread;
  } cases[] = {{0, 0, 1}, {1, 0, 1}, {7, 2, 2}, {300, 0, 4}, {600, 3, 15}, {900, 1, 60}, {500, 5, 200}};
  // One grid serves all cases, so anything left from a larger crowd would show in the next smaller
  // one, as from 900 bodies to 500.
  bulk::Grid grid(0.6f, 0.5f, 60);
  for (const auto& c : cases) {
    SCOPED_TRACE(c.spread);
    Random random(uint64_t(c.bodies));
    const vec2 centre(5, -3);
    const auto anywhere = [&] { return centre + vec2(random.range(-1, 1), random.range(-1, 1)) * c.spread; };
    // 301 seekers don't divide evenly into groups of 2, 4 or 8, so a last group that isn't full is
    // tried as well.
    std::vector<vec2> at, from(301);
    std::vector<float> radius;
    for (int i = 0; i < c.bodies; ++i) {
      at.push_back(anywhere());
      radius.push_back(i < c.large ? random.range(0.7f, 5) : random.range(0.3f, 0.6f));
    }
    for (vec2& place : from) place = anywhere();
    grid.fill(at, radius, centre);

    using Pairs = std::set<std::pair<int, int>>;
    Pairs found, expected;
    const bulk::Grid::Overlaps overlaps = grid.overlaps();
    for (size_t i = 0; i < overlaps.count; ++i) {
      const int a = overlaps.a[i], b = overlaps.b[i];
      // The grid may name a pair either way round; the smaller index goes first, as in the loop
      // below.
      found.emplace(std::min(a, b), std::max(a, b));
    }
    // Bodies that exactly touch don't count, as the comparison is strict. The test given to
    // touched() below has to use the same rule, or the sets would differ at the border.
    const auto near = [](vec2 way, float distance) { return way.x * way.x + way.y * way.y < distance * distance; };
    for (int a = 0; a < c.bodies; ++a) {
      for (int b = a + 1; b < c.bodies; ++b) {
        if (near(at[size_t(a)] - at[size_t(b)], radius[size_t(a)] + radius[size_t(b)])) expected.emplace(a, b);
      }
    }
    EXPECT_EQ(found, expected);
    EXPECT_EQ(overlaps.count, expected.size()) << "each pair once";

    for (const float reach : {0.2f, 0.5f, 7.0f, 40.0f}) {
      SCOPED_TRACE(reach);
      found.clear(), expected.clear();
      // The lambda judges several bodies at once, one per lane, and returns a mask. Its radius
      // holds those of the bodies and hides the vector outside.
      const bulk::Grid::Touches touches = grid.touched(from, reach, [&](int, Floats x, Floats z, Floats radius) {
        return x * x + z * z < (radius + reach) * (radius + reach);
      });
      for (size_t i = 0; i < touches.count; ++i) found.emplace(touches.seeker[i], touches.body[i]);
      for (int seeker = 0; seeker < int(from.size()); ++seeker) {
        for (int body = 0; body < c.bodies; ++body) {
          if (near(at[size_t(body)] - from[size_t(seeker)], radius[size_t(body)] + reach))
            expected.emplace(seeker, body);
        }
      }
      EXPECT_EQ(found, expected);
      EXPECT_EQ(touches.count, expected.size()) << "each pair once";
    }
  }
}

TEST(Grids, MakeRoomForFewSeekersToo) {
  const std::vector<vec2> at(500);
  const std::vector<float> radius(at.size(), 0.5f);
  for (const size_t seekers : {1, 7, 9}) {
    for (const vec2 centre : {vec2(0), vec2(0, 0.5f), vec2(0, 1)}) {  // moves the borders of the strips
      bulk::Grid grid(0.5f, 0.5f);
      grid.fill(at, radius, centre);
      // Sets all bits, so each lane says yes. The count can then only be right if the grid itself
      // leaves out lanes without a body: 500 bodies and 7 seekers make 3500.
      const auto all = [](int, Floats, Floats, Floats) { return ~Ints{}; };
      EXPECT_EQ(grid.touched(std::vector<vec2>(seekers), 0.5f, all).count, at.size() * seekers);
    }
  }
}

TEST(Rows, AreFoundInOrderUpToTheLast) {
  // The old content must be replaced, even by nothing when the count is 0.
  std::vector<int> found{99};
  for (const size_t count : {0, 1, 63, 64, 130}) {
    // The last row always matches, so a tail that was dropped would be noticed. With 64 rows, row
    // 63 is found for this reason alone, as 63 % 7 is 0.
    rowsWhere(found, count, [&](size_t row) { return (row % 7 == 3) | (row + 1 == count); });
    std::vector<int> expected;
    for (size_t row = 0; row < count; ++row) {
      if (row % 7 == 3 || row + 1 == count) expected.push_back(int(row));
    }
    EXPECT_EQ(found, expected);
  }
}
