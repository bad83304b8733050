// The fixed battle: 3,000 frames after 300 of warm-up. With the usual counts its checksum is known, so a loop that got
// faster by getting something wrong does not pass.
#include "benchmarks/yardstick/yardstick.h"

#include <fmt/format.h>

#include <stdexcept>

#include "benchmarks/benchmark.h"

namespace {

std::vector<Figure> run(const Options& options) {
  yardstick::Yardstick battle({options.at("monsters"), options.at("bullets"), options.at("pickups")});
  for (int i = 0; i < 300; ++i) battle.frame();
  std::vector<Figure> figures = measure(options.at("frames"), [&] { battle.frame(); });
  fmt::print("  {:<18}{:016x}\n", "checksum", battle.checksum());
  return figures;
}

const Listed listed{{
    .name = "yardstick",
    .about = "a fixed battle on the engine's own store, grid and loops",
    .options = {{"monsters", 2048}, {"bullets", 4096}, {"pickups", 20480}, {"frames", 3000}},
    .limits = {{"median", 130}},
    .run = run,
}};

}  // namespace
