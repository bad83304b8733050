// A failure in one callback must not reach its neighbours.
#pragma once

#include <utility>

namespace engine {

void logException();  // inside a catch block: one line with what the exception says

// Runs the call; an exception ends it, is logged and goes no further. Answers whether it went through.
template <class F>
bool guarded(F&& call) {
  try {
    std::forward<F>(call)();
    return true;
  } catch (...) {
    logException();
    return false;
  }
}

}  // namespace engine
