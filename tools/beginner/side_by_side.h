// Calls a function for many inputs on all cores. A battle uses global state (random numbers, tables), so each core gets
// its own process. The results come back through shared memory.
#pragma once

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <new>
#include <span>
#include <stdexcept>
#include <string>
#include <thread>
#include <type_traits>
#include <vector>

// Forks one worker per core, and the workers share out the tasks through an atomic counter at the
// start of the mapping. Each worker writes its results into the places behind the counter, where
// the parent reads them after every child has ended. Tasks need no copying, because a forked child
// sees the parent's memory as it was. Results come back in the order of the tasks, whichever
// worker took them.
template <class Result, class Task>
std::vector<Result> sideBySide(const std::vector<Task>& tasks, Result (*work)(const Task&)) {
  // A result crosses between processes as plain bytes, so it must not own heap memory that only
  // the child has.
  static_assert(std::is_trivially_copyable_v<Result>);
  struct Place {
    // Anonymous memory starts zeroed, so this stays false until a worker has stored the result.
    bool done;
    Result result;
  };
  const size_t size = sizeof(std::atomic<size_t>) + tasks.size() * sizeof(Place) + alignof(Place);
  void* shared = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  if (shared == MAP_FAILED) throw std::bad_alloc();
  auto& next = *new (shared) std::atomic<size_t>(0);
  static_assert(sizeof next % alignof(Place) == 0);
  const std::span<Place> places(reinterpret_cast<Place*>(&next + 1), tasks.size());

  for (unsigned i = 0; i < std::max(std::thread::hardware_concurrency(), 1u); ++i) {
    if (fork() != 0) continue;
    for (size_t task; (task = next++) < tasks.size();) {
      if (isatty(STDERR_FILENO)) dprintf(STDERR_FILENO, "\r%zu of %zu \r", task + 1, tasks.size());
      places[task] = {true, work(tasks[task])};
    }
    // Leaves without exit handlers and without flushing output buffers inherited from the parent.
    _exit(0);
  }
  while (wait(nullptr) > 0) {
  }
  std::vector<Result> results;
  for (const Place& place : places) {
    if (!place.done) throw std::runtime_error("battle " + std::to_string(results.size()) + " broke off");
    results.push_back(place.result);
  }
  munmap(shared, size);
  return results;
}
