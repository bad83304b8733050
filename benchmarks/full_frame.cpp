// The game's own battle, held at its limits. It must be at least as busy as the yardstick, or its figures would mean
// nothing: compare the counts that it prints.
//
// Hits take 30 % of a frame, keeping the crowd apart 24 %, creating bullets 12 %; each of fifty other systems takes at
// most 3 %. The processor waits neither for memory nor for wrong guesses: prefetching, copying rows without a branch,
// larger pages and tuning for one processor gained 1 % at most. Fewer instructions help, unless they wait for each
// other or for what was just written; `perf record -e cpu-clock` shows where. To measure such small gains, run the same
// frames several times and take the fastest time of each.
//
// The order of hits and pairs can change as long as battles aren't balanced for it, but there is little to gain. Only
// one run of eight bodies in ten holds a body that a bullet touches, yet testing them all takes 3 % of the frame, and
// finding them 5 %. These changes made no measurable difference: strips and cells at a third of their size; bodies in
// two strips each, so that every view is one unbroken run; bodies sorted with one write instead of four, or gathered;
// pushes summed as whole numbers, x and z in one, although that saves 60,000 instructions.
#include <fmt/format.h>

#include <stdexcept>

#include "benchmarks/battle/held_battle.h"
#include "benchmarks/benchmark.h"

namespace {

const Options usual = {{"monsters", 2048}, {"bullets", 4096}, {"pickups", 20480}, {"frames", 3000}, {"hash", 0}};

std::vector<Figure> run(const Options& options) {
  HeldBattle battle({options.at("monsters"), options.at("bullets"), options.at("pickups")});
  for (int i = 0; i < 300; ++i) battle.frame();
  const HeldBattle::Counts before = battle.counts();
  const int frames = options.at("frames"), hashEvery = options.at("hash");
  int frame = 0;
  std::vector<Figure> figures = measure(frames, [&] {
    battle.frame();
    if (hashEvery > 0 && ++frame % hashEvery == 0) fmt::print("  {:<18}{:016x}\n", frame, battle.fingerprint());
  });
  const HeldBattle::Counts after = battle.counts();
  const auto count = [&](const char* name, int64_t HeldBattle::Counts::*which, double least) {
    const double each = double(after.*which - before.*which) / std::max(frames, 1);
    figures.push_back({name, each, "a frame"});
    if (options == usual && each < least)
      throw std::runtime_error(fmt::format("full_frame has only {:.1f} {} a frame", each, name));
  };
  count("hits", &HeldBattle::Counts::hits, 320);
  count("kills", &HeldBattle::Counts::kills, 3.8);
  count("shots", &HeldBattle::Counts::shots, 155);
  count("collected", &HeldBattle::Counts::collected, 3.1);
  return figures;
}

const Listed listed{{
    .name = "full_frame",
    .about = "the game's own battle, held at its limits",
    .options = usual,
    .limits = {{"median", 300}},
    .run = run,
}};

}  // namespace
