// The benchmarks of ./bench.
//
// A benchmark is a file in this folder that declares itself:
//
//   const Listed fullFrame{{
//       .name = "full_frame",
//       .about = "a battle held at its limits",
//       .options = {{"monsters", 2048}},
//       .limits = {{"mean", 250}, {"99th percentile", 400}},
//       .run = [](const Options& options) { … return measure(3000, [&] { battle.frame(); }); },
//   }};
//
// It returns figures, and throws if the measured code gave a wrong result. It runs on one core unless it asks for all.
#pragma once

#include <chrono>
#include <functional>
#include <map>
#include <string>
#include <vector>

struct Figure {
  std::string name;
  double value;
  std::string unit = "µs";
};
using Options = std::map<std::string, int>;

struct Benchmark {
  std::string name, about;
  Options options;                       // ./bench NAME --monsters 512; these are the defaults
  std::map<std::string, double> limits;  // upper limits of figures, valid for the default options
  std::function<std::vector<Figure>(const Options&)> run;
  bool allCores = false;
};

std::vector<Benchmark>& benchmarks();

struct Listed {
  explicit Listed(Benchmark benchmark) { benchmarks().push_back(std::move(benchmark)); }
};

// Mean, median, 99th percentile and worst of these frames.
std::vector<Figure> summary(std::vector<double> microseconds);

template <class Frame>
std::vector<Figure> measure(int frames, Frame&& frame) {
  using Clock = std::chrono::steady_clock;
  std::vector<double> times(static_cast<size_t>(frames));
  for (double& time : times) {
    const Clock::time_point start = Clock::now();
    frame();
    time = std::chrono::duration<double, std::micro>(Clock::now() - start).count();
  }
  return summary(std::move(times));
}
