// Loops on several threads that end before their caller goes on. For the main thread only, and not one inside another.
//
// Ranges are the same on every machine. Who collects results in a list for each range and joins these in order gets the
// same from one core as from eight.
#pragma once

#include <algorithm>
#include <functional>

namespace engine::ecs {

constexpr size_t rangeRows = 1024;

// Calls job(0) … job(count - 1), each once, on whatever thread is free. The first exception is thrown again here.
void inParallel(int count, const std::function<void(int)>& job);

// Cuts `rows` into ranges of 1,024 and calls job(range, from, to) for each. Less than two ranges run right here.
template <class F>
void inRanges(size_t rows, F&& job) {
  const int ranges = int((rows + rangeRows - 1) / rangeRows);
  const auto run = [&](int range) {
    job(range, size_t(range) * rangeRows, std::min(rows, (size_t(range) + 1) * rangeRows));
  };
  if (ranges < 2) {
    for (int range = 0; range < ranges; ++range) run(range);
  } else {
    inParallel(ranges, run);
  }
}

}  // namespace engine::ecs
