// The part of lanes.h for processors with AVX2. Included by lanes.h.
#pragma once

#include <immintrin.h>

#include <cstdint>
#include <span>

namespace engine::bulk {

// Memory needs no alignment.
inline Floats load(const float* from) { return _mm256_loadu_ps(from); }
inline Ints load(const int* from) { return Ints(_mm256_loadu_si256(reinterpret_cast<const __m256i_u*>(from))); }
inline void store(float* to, Floats values) { _mm256_storeu_ps(to, values); }
inline void store(int* to, Ints values) { _mm256_storeu_si256(reinterpret_cast<__m256i_u*>(to), __m256i(values)); }

inline Floats all(float value) { return _mm256_set1_ps(value); }
inline Ints all(int value) { return Ints(_mm256_set1_epi32(value)); }

inline unsigned bits(Ints mask) { return unsigned(_mm256_movemask_ps(__m256(mask))); }  // one for each lane

inline Floats min(Floats a, Floats b) { return _mm256_min_ps(a, b); }
inline Floats max(Floats a, Floats b) { return _mm256_max_ps(a, b); }  // b if a is not a number
inline Floats abs(Floats a) { return _mm256_andnot_ps(all(-0.0f), a); }
inline Floats sqrt(Floats a) { return _mm256_sqrt_ps(a); }
inline Floats toFloats(Ints a) { return _mm256_cvtepi32_ps(__m256i(a)); }
inline Ints truncate(Floats a) { return Ints(_mm256_cvttps_epi32(a)); }
inline Ints round(Floats a) { return Ints(_mm256_cvtps_epi32(a)); }  // half to even

// Lane i of the result is lane order[i] of the values.
inline Ints arranged(Ints values, Ints order) {
  return Ints(_mm256_permutevar8x32_epi32(__m256i(values), __m256i(order)));
}
inline Floats arranged(Floats values, Ints order) { return _mm256_permutevar8x32_ps(values, __m256i(order)); }
inline Ints widened(const uint64_t& bytes) {  // the lowest byte first
  return Ints(_mm256_cvtepu8_epi32(_mm_loadl_epi64(reinterpret_cast<const __m128i*>(&bytes))));
}

inline Ints gather(const int* table, Ints at) { return Ints(_mm256_i32gather_epi32(table, __m256i(at), 4)); }
inline Floats gather(const float* table, Ints at) { return _mm256_i32gather_ps(table, __m256i(at), 4); }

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

inline Columns gather(const vec4* table, const int* rows) {
  const auto two = [&](int i) { return _mm256_loadu2_m128(&table[rows[i + 4]].x, &table[rows[i]].x); };
  const __m256 a = two(0), b = two(1), c = two(2), d = two(3);
  const __m256 lowAB = _mm256_unpacklo_ps(a, b), lowCD = _mm256_unpacklo_ps(c, d);
  const __m256 highAB = _mm256_unpackhi_ps(a, b), highCD = _mm256_unpackhi_ps(c, d);
  return {_mm256_shuffle_ps(lowAB, lowCD, 0x44), _mm256_shuffle_ps(lowAB, lowCD, 0xEE),
          _mm256_shuffle_ps(highAB, highCD, 0x44), _mm256_shuffle_ps(highAB, highCD, 0xEE)};
}

// Turns numbers into running totals. Their count must be a multiple of eight. Only the total so far passes from one
// group of eight to the next.
inline void sumUp(std::span<int> numbers) {
  Ints before = {};
  for (size_t i = 0; i < numbers.size(); i += lanes) {
    __m256i sums = __m256i(load(&numbers[i]));
    sums = _mm256_add_epi32(sums, _mm256_slli_si256(sums, 4));
    sums = _mm256_add_epi32(sums, _mm256_slli_si256(sums, 8));
    const __m256i low = _mm256_permute2x128_si256(sums, sums, 0x08);  // moved up, so that the upper half gets the sum
                                                                      // of the lower one
    sums = _mm256_add_epi32(sums, _mm256_shuffle_epi32(low, 0xFF));
    store(&numbers[i], Ints(sums) + before);
    before += Ints(_mm256_permutevar8x32_epi32(sums, _mm256_set1_epi32(7)));
  }
}

}  // namespace engine::bulk
