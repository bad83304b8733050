// Eight numbers at once (SIMD), for loops over thousands of things.
//
// Use Floats and Ints like plain numbers: + - * / work lane by lane, a comparison gives a mask that is -1 in every lane
// where it holds, & and | combine masks. Functions that have no operator exist twice: in avx2.h for processors that
// handle all eight at once, in plain.h for the others. Both give the same numbers to the last bit.
#pragma once

#include "engine/base/maths.h"

namespace engine::bulk {

using Floats = float __attribute__((vector_size(32)));
using Ints = int __attribute__((vector_size(32)));

constexpr int lanes = 8;
constexpr Ints laneNumbers = {0, 1, 2, 3, 4, 5, 6, 7};

struct Points {  // eight positions on the ground
  Floats x, z;
};
struct Columns {  // of eight rows of four numbers
  Floats first, second, third, fourth;
};

}  // namespace engine::bulk

#ifdef __AVX2__
#include "engine/bulk/avx2.h"
#else
#include "engine/bulk/plain.h"
#endif

namespace engine::bulk {

inline bool any(Ints mask) { return bits(mask) != 0; }

}  // namespace engine::bulk
