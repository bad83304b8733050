// Eight numbers at once (SIMD), for loops over thousands of things.
//
// Floats and Ints are used like plain numbers: + - * / work lane by lane, a comparison gives a mask that is -1 in every
// lane where it holds, & and | join masks.
#pragma once

#include <immintrin.h>

#include "engine/base/maths.h"

namespace engine::bulk {

using Floats = float __attribute__((vector_size(32)));
using Ints = int __attribute__((vector_size(32)));

constexpr int lanes = 8;
constexpr Ints laneNumbers = {0, 1, 2, 3, 4, 5, 6, 7};

inline Floats all(float value) { return _mm256_set1_ps(value); }
inline Ints all(int value) { return Ints(_mm256_set1_epi32(value)); }

inline unsigned bits(Ints mask) { return unsigned(_mm256_movemask_ps(__m256(mask))); }  // one for each lane
inline bool any(Ints mask) { return bits(mask) != 0; }

inline Floats min(Floats a, Floats b) { return _mm256_min_ps(a, b); }
inline Floats max(Floats a, Floats b) { return _mm256_max_ps(a, b); }  // b where a is not a number
inline Floats abs(Floats a) { return _mm256_andnot_ps(all(-0.0f), a); }
inline Floats sqrt(Floats a) { return _mm256_sqrt_ps(a); }
inline Floats toFloats(Ints a) { return _mm256_cvtepi32_ps(__m256i(a)); }
inline Ints truncate(Floats a) { return Ints(_mm256_cvttps_epi32(a)); }
inline Ints round(Floats a) { return Ints(_mm256_cvtps_epi32(a)); }  // half to even

// Memory needs no alignment.
using FloatsInMemory = float __attribute__((vector_size(32), aligned(4)));
using IntsInMemory = int __attribute__((vector_size(32), aligned(4)));
inline Floats load(const float* from) { return *reinterpret_cast<const FloatsInMemory*>(from); }
inline Ints load(const int* from) { return *reinterpret_cast<const IntsInMemory*>(from); }
inline void store(float* to, Floats values) { *reinterpret_cast<FloatsInMemory*>(to) = values; }
inline void store(int* to, Ints values) { *reinterpret_cast<IntsInMemory*>(to) = values; }
inline Ints gather(const int* table, Ints at) { return Ints(_mm256_i32gather_epi32(table, __m256i(at), 4)); }
inline Floats gather(const float* table, Ints at) { return _mm256_i32gather_ps(table, __m256i(at), 4); }

struct Points {  // eight places on the ground
  Floats x, z;
};
inline Points load(const vec2* from) {
  const Floats low = load(&from[0].x), high = load(&from[4].x);  // x0 z0 x1 z1 x2 z2 x3 z3, then the other four
  const auto inOrder = [](__m256 halves) { return Floats(_mm256_permute4x64_pd(_mm256_castps_pd(halves), 0xD8)); };
  return {inOrder(_mm256_shuffle_ps(low, high, 0x88)), inOrder(_mm256_shuffle_ps(low, high, 0xDD))};
}

inline void store(vec2* to, Points points) {
  const __m256 low = _mm256_unpacklo_ps(points.x, points.z), high = _mm256_unpackhi_ps(points.x, points.z);
  store(&to[0].x, _mm256_permute2f128_ps(low, high, 0x20));
  store(&to[4].x, _mm256_permute2f128_ps(low, high, 0x31));
}

struct Columns {  // of eight rows of four numbers
  Floats first, second, third, fourth;
};
inline Columns gather(const vec4* table, const int* rows) {
  const auto two = [&](int i) { return _mm256_loadu2_m128(&table[rows[i + 4]].x, &table[rows[i]].x); };
  const __m256 a = two(0), b = two(1), c = two(2), d = two(3);
  const __m256 lowAB = _mm256_unpacklo_ps(a, b), lowCD = _mm256_unpacklo_ps(c, d);
  const __m256 highAB = _mm256_unpackhi_ps(a, b), highCD = _mm256_unpackhi_ps(c, d);
  return {_mm256_shuffle_ps(lowAB, lowCD, 0x44), _mm256_shuffle_ps(lowAB, lowCD, 0xEE),
          _mm256_shuffle_ps(highAB, highCD, 0x44), _mm256_shuffle_ps(highAB, highCD, 0xEE)};
}

}  // namespace engine::bulk
