// For benchmarks that need a running engine: objects, canvases, a camera.
#pragma once

#include <stdexcept>

#include "benchmarks/benchmark.h"
#include "engine/app/run.h"

template <std::vector<Figure> (*Measure)(const Options&)>
std::vector<Figure> inRun(const Options& options) {
  std::vector<Figure> figures;
  std::string failure;
  const auto begin = [&] {
    try {
      figures = Measure(options);
    } catch (const std::exception& why) {
      // Only the text is kept, so that nothing is thrown through the engine's loop and quit is
      // still reached. It is thrown again, as a runtime_error, once the engine has returned.
      failure = why.what();
    }
    engine::quit();
  };
  engine::run({.headless = true}, engine::Delegate<>::with({}, begin));
  if (!failure.empty()) throw std::runtime_error(failure);
  return figures;
}
