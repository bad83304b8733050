// Checks that the player's record survives when the game is killed.
#include "benchmarks/kills/kills.h"

#include "benchmarks/benchmark.h"

namespace {

const Listed listed{{
    .name = "kills",
    .about = "what a killed game leaves of the player's record",
    .options = {{"times", 100}},
    .limits = {{"play lost", 1}},
    .run =
        [](const Options& options) {
          const kills::Outcome outcome = kills::run(options.at("times"));
          // Whole numbers express a share of 30 %: of 100 kills, 30 in a write pass and 29 throw,
          // since 290 < 300. Every second kill waits for a write, so about half should hit one
          // unless the waits run out.
          if (outcome.inWrite * 10 < outcome.kills * 3) throw std::runtime_error("too few kills hit a write");
          return std::vector<Figure>{{"killed", double(outcome.kills), "times"},
                                     {"in a write", double(outcome.inWrite), "times"},
                                     {"play lost", outcome.oldest / 60.0, "s at most"}};
        },
    .allCores = true,
}};

}  // namespace
