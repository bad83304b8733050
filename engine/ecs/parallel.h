// Work on several threads that ends before its caller goes on. For the main thread only, and not one inside another.
#pragma once

#include <functional>

namespace engine::ecs {

// Calls job(0) … job(count - 1), each once, on whatever thread is free. The first exception is thrown again here.
void inParallel(int count, const std::function<void(int)>& job);

}  // namespace engine::ecs
