// Finds the few rows among thousands that pass a test, such as those that have ended or are close.
//
// The test is an ordinary function of the row. It is called for 64 rows in a loop, so the compiler turns it into vector
// code, provided that it doesn't branch (| and & instead of || and &&) and that each value that it reads is in an array
// of its own.
#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <cstdint>
#include <vector>

#include "engine/bulk/lanes.h"

namespace engine::bulk {

// Fills `out` with these rows, in order.
template <class Test>
void rowsWhere(std::vector<int>& out, size_t rows, Test&& test) {
  out.clear();
  const auto add = [&out](size_t from, uint64_t set) {
    for (; set != 0; set &= set - 1) out.push_back(int(from) + std::countr_zero(set));
  };
  if (rows < 64) {
    for (size_t i = 0; i < rows; ++i) add(i, test(i) ? 1 : 0);
    return;
  }
  for (size_t next = 0; next < rows; next += 64) {
    const size_t from = std::min(next, rows - 64);  // the last 64 may begin with rows that were already tested
    std::array<int, 64> holds;
    for (size_t i = 0; i < 64; ++i) holds[i] = test(from + i) ? -1 : 0;
    uint64_t set = 0;
    for (size_t i = 64; i > 0; i -= lanes) set = set << lanes | bits(load(&holds[i - lanes]));
    add(next, set >> (next - from));
  }
}

}  // namespace engine::bulk
