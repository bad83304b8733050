// The fixed battle: 300 frames to warm up, then the measured ones. With the default options its checksum is known, so a
// loop that got faster by computing something wrong doesn't pass.
#include "benchmarks/yardstick/yardstick.h"

#include <fmt/format.h>

#include <stdexcept>

#include "benchmarks/benchmark.h"

namespace {

const Options usual = {{"monsters", 2048}, {"bullets", 4096}, {"pickups", 20480}, {"frames", 3000}};
constexpr uint64_t usualChecksum = 0x6a803a80ed4f26bd;

std::vector<Figure> run(const Options& options) {
  yardstick::Yardstick battle({options.at("monsters"), options.at("bullets"), options.at("pickups")});
  for (int i = 0; i < 300; ++i) battle.frame();
  std::vector<Figure> figures = measure(options.at("frames"), [&] { battle.frame(); });
  const uint64_t checksum = battle.checksum();
  fmt::print("  {:<18}{:016x}\n", "checksum", checksum);
  if (options == usual && checksum != usualChecksum) {
    throw std::runtime_error(fmt::format("yardstick went wrong: its checksum should be {:016x}", usualChecksum));
  }
  return figures;
}

// The aim is 100 µs. The limit leaves room for other programs on the machine.
const Listed listed{{
    .name = "yardstick",
    .about = "a fixed battle on the engine's own store, grid and loops",
    .options = usual,
    .limits = {{"median", 120}},
    .run = run,
}};

}  // namespace
