// Finding the few rows among thousands for which something holds: what has ended, what is close.
//
// The test is an ordinary function of the row. It is asked for 64 rows in a go, so the compiler turns it into vector
// code, provided that it does not branch (| and & instead of || and &&) and that what it reads lies in arrays of its
// own.
#pragma once

#include <immintrin.h>

#include <array>
#include <bit>
#include <cstdint>
#include <vector>

namespace engine::bulk {

// `out` becomes the list of these rows, in order.
template <class Test>
void rowsWhere(std::vector<int>& out, size_t rows, Test&& test) {
  out.clear();
  for (size_t from = 0; from < rows; from += 64) {
    alignas(32) std::array<int8_t, 64> holds{};
    if (from + 64 <= rows) {
      for (size_t i = 0; i < 64; ++i) holds[i] = test(from + i) ? -1 : 0;
    } else {
      for (size_t i = 0; from + i < rows; ++i) holds[i] = test(from + i) ? -1 : 0;
    }
    const auto half = [&](int at) {
      return uint32_t(_mm256_movemask_epi8(*reinterpret_cast<const __m256i*>(&holds[at])));
    };
    for (uint64_t set = half(0) | uint64_t(half(32)) << 32; set != 0; set &= set - 1) {
      out.push_back(int(from) + std::countr_zero(set));
    }
  }
}

}  // namespace engine::bulk
