// Runs work on several threads and returns when all of it is done. Main thread only; calls can't be nested.
#pragma once

#include <functional>

namespace engine::ecs {

// Calls job(0) … job(count - 1), each once, on any free thread. Rethrows the first exception here.
void inParallel(int count, const std::function<void(int)>& job);

}  // namespace engine::ecs
