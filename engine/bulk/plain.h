// The functions of avx2.h for all other processors. Included by lanes.h.
#pragma once

#include <cmath>
#include <cstdint>
#include <cstring>
#include <numeric>
#include <span>

namespace engine::bulk {

inline Floats load(const float* from) {
  Floats values;
  // Copying bytes needs no alignment, so eight values can be loaded from any position in an array.
  std::memcpy(&values, from, sizeof values);
  return values;
}
inline Ints load(const int* from) {
  Ints values;
  std::memcpy(&values, from, sizeof values);
  return values;
}
inline void store(float* to, Floats values) { std::memcpy(to, &values, sizeof values); }
inline void store(int* to, Ints values) { std::memcpy(to, &values, sizeof values); }

template <class Values, class Each>
inline Values made(Each&& each) {
  Values values;
  for (int lane = 0; lane < lanes; ++lane) values[lane] = each(lane);
  return values;
}

// The subtraction spreads the scalar over all lanes. −0 − 0 is −0, whereas −0 + 0 would be +0.
inline Floats all(float value) { return value - Floats{}; }  // keeps −0
inline Ints all(int value) { return value - Ints{}; }

// Takes the sign bit of each lane, with lane 0 lowest: a mask that holds in lanes 0 and 2 gives 5.
inline unsigned bits(Ints mask) {
  unsigned set = 0;
  for (int lane = 0; lane < lanes; ++lane) set |= unsigned(mask[lane]) >> 31 << lane;
  return set;
}

// A comparison with NaN fails, so if either value is NaN the result is b. The order of the
// arguments matters.
inline Floats min(Floats a, Floats b) { return a < b ? a : b; }
inline Floats max(Floats a, Floats b) { return a > b ? a : b; }
// The cast keeps the bits as they are; clearing the top one drops the sign.
inline Floats abs(Floats a) { return Floats(Ints(a) & 0x7fffffff); }
inline Floats sqrt(Floats a) {
  return made<Floats>([&](int lane) { return std::sqrt(a[lane]); });
}
inline Floats toFloats(Ints a) { return __builtin_convertvector(a, Floats); }
inline Ints truncate(Floats a) { return __builtin_convertvector(a, Ints); }
// In the default rounding mode halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
inline Ints round(Floats a) {
  return made<Ints>([&](int lane) { return int(std::rint(a[lane])); });
}

// Result lane i comes from lane order[i], which must be 0 to 7. A lane may be taken more than
// once.
template <class Values>
inline Values arranged(Values values, Ints order) {
  return made<Values>([&](int lane) { return values[order[lane]]; });
}
// The lowest byte goes to lane 0: 0x0705 gives 5, 7 and six zeros.
inline Ints widened(uint64_t bytes) {
  return made<Ints>([=](int lane) { return int(bytes >> 8 * lane & 0xff); });
}

inline Ints gather(const int* table, Ints at) {
  return made<Ints>([&](int lane) { return table[at[lane]]; });
}
inline Floats gather(const float* table, Ints at) {
  return made<Floats>([&](int lane) { return table[at[lane]]; });
}

inline Points load(const vec2* from) {
  return {made<Floats>([=](int lane) { return from[lane].x; }), made<Floats>([=](int lane) { return from[lane].y; })};
}
inline void store(vec2* to, Points points) {
  for (int lane = 0; lane < lanes; ++lane) to[lane] = {points.x[lane], points.z[lane]};
}
inline Columns gather(const vec4* table, const int* rows) {
  const auto column = [=](int i) { return made<Floats>([=](int lane) { return table[rows[lane]][i]; }); };
  return {column(0), column(1), column(2), column(3)};
}

inline void sumUp(std::span<int> numbers) { std::partial_sum(numbers.begin(), numbers.end(), numbers.begin()); }

}  // namespace engine::bulk
