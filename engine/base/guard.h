// Keeps a failure in one callback from affecting the others.
#pragma once

#include <utility>

namespace engine {

void logException();  // call it in a catch block: logs one line with the exception's text

// Runs the call. An exception ends it, is logged and goes no further. Returns whether the call succeeded.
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
