// ./bench runs all benchmarks, ./bench NAME one of them, ./bench --limits those that have a limit.
#include <fmt/format.h>
#include <sched.h>

#include <algorithm>
#include <charconv>
#include <numeric>
#include <span>
#include <stdexcept>
#include <string_view>

#include "benchmarks/benchmark.h"

// The Listed objects of other files call this before main, in an order that isn't fixed between
// files. A static inside the function is built at the first call, so it is ready for whichever
// comes first.
std::vector<Benchmark>& benchmarks() {
  static std::vector<Benchmark> all;
  return all;
}

// The order of the figures matters, as callers take the median by its index, 1. For 3000 times,
// the median is at 1500 and the 99th percentile at 2970 of the sorted list; for 100 times, the
// latter is already the worst.
std::vector<Figure> summary(std::vector<double> times) {
  if (times.empty()) return {};
  std::sort(times.begin(), times.end());
  const double mean = std::accumulate(times.begin(), times.end(), 0.0) / double(times.size());
  return {{"mean", mean},
          {"median", times[times.size() / 2]},
          {"99th percentile", times[times.size() * 99 / 100]},
          {"worst", times.back()}};
}

namespace {

// Other programs can only make a benchmark slower, and the next core may be free of them. So a limit counts as broken
// only if all attempts break it.
constexpr int attempts = 5;

void useCore(const Benchmark& benchmark, int attempt) {
  // Read only once, before the first pinning; later the mask would show just the core chosen last.
  // Benchmarks that use all cores get this full set back.
  static const cpu_set_t allowed = [] {
    cpu_set_t set;
    sched_getaffinity(0, sizeof set, &set);
    return set;
  }();
  cpu_set_t chosen = allowed;
  if (!benchmark.allCores) {
    std::vector<int> cores;
    for (int core = 0; core < CPU_SETSIZE; ++core) {
      if (CPU_ISSET(core, &allowed)) cores.push_back(core);
    }
    const auto here = std::find(cores.begin(), cores.end(), sched_getcpu()) - cores.begin();
    CPU_ZERO(&chosen);
    // The first attempt stays on the current core, and each later one moves to the next: with
    // cores 0 to 3, a retry on 3 goes to 0. The remainder also covers a core that wasn't found.
    CPU_SET(cores[size_t(here + (attempt > 0)) % cores.size()], &chosen);
  }
  sched_setaffinity(0, sizeof chosen, &chosen);
}

// Prints the figures and returns the names of those above their limits.
std::string run(const Benchmark& benchmark, const Options& options, int attempt) {
  useCore(benchmark, attempt);
  fmt::print("{}: {}\n", benchmark.name, benchmark.about);
  std::string above;
  for (const Figure& figure : benchmark.run(options)) {
    const auto limit = benchmark.limits.find(figure.name);
    // Other options mean another amount of work, so limits say nothing about it.
    const bool limited = limit != benchmark.limits.end() && options == benchmark.options;
    fmt::print("  {:<18}{:>10.1f} {}{}\n", figure.name, figure.value, figure.unit,
               limited ? fmt::format("   (limit {:g})", limit->second) : "");
    if (limited && figure.value > limit->second) above += (above.empty() ? "" : ", ") + figure.name;
  }
  std::fflush(stdout);
  return above;
}

// One attempt must keep all limits at once. The message names what the last attempt broke.
bool keepsLimits(const Benchmark& benchmark) {
  std::string above;
  for (int attempt = 0; attempt < attempts; ++attempt) {
    above = run(benchmark, benchmark.options, attempt);
    if (above.empty()) return true;
  }
  fmt::print(stderr, "{} is above its limit: {}\n", benchmark.name, above);
  return false;
}

Options parse(const Benchmark& benchmark, std::span<char*> words) {
  Options options = benchmark.options;
  for (size_t i = 0; i < words.size(); i += 2) {
    // A name without a value gets an empty one, which from_chars rejects below.
    const std::string_view name = words[i], value = i + 1 < words.size() ? words[i + 1] : "";
    const auto option = name.starts_with("--") ? options.find(std::string(name.substr(2))) : options.end();
    if (option == options.end()) {
      std::string known;
      for (const auto& [other, usual] : benchmark.options) known += fmt::format(" --{} {}", other, usual);
      throw std::invalid_argument(
          fmt::format("{} has these options:{}", benchmark.name, known.empty() ? " none" : known));
    }
    const auto [end, error] = std::from_chars(value.begin(), value.end(), option->second);
    // Checking the end refuses "12x", of which from_chars would read 12. It also accepts a minus
    // sign, hence the check for negative numbers.
    if (error != std::errc() || end != value.end() || option->second < 0) {
      throw std::invalid_argument(fmt::format("{} wants a number", name));
    }
  }
  return options;
}

}  // namespace

int main(int count, char** words) try {
  std::sort(benchmarks().begin(), benchmarks().end(), [](const auto& a, const auto& b) { return a.name < b.name; });
  const std::string_view what = count > 1 ? words[1] : "";
  if (what == "--limits") {
    bool kept = true;
    // Unlike &&, &= doesn't skip its right side, so the remaining benchmarks still run after one
    // has broken its limit.
    for (const Benchmark& benchmark : benchmarks()) kept &= benchmark.limits.empty() || keepsLimits(benchmark);
    return kept ? 0 : 1;
  }
  bool known = what.empty();
  for (const Benchmark& benchmark : benchmarks()) {
    if (!what.empty() && what != benchmark.name) continue;
    known = true;
    // Skips the program and the benchmark's name. Without a name count is 1, and the minimum keeps
    // subspan from starting past the end.
    run(benchmark, parse(benchmark, std::span(words, size_t(count)).subspan(std::min(count, 2))), 0);
  }
  if (!known) throw std::invalid_argument(fmt::format("there is no benchmark {}; ./bench --help lists them", what));
  return 0;
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
