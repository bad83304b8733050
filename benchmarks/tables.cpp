// Reading all tables, as every start does.
#include "benchmarks/benchmark.h"
#include "engine/base/files.h"
#include "game/tables/csv_assistant.h"

namespace {

const Listed tables{{
    .name = "tables",
    .about = "all tables read at start",
    .options = {{"times", 20}},
    .limits = {{"worst", 100'000}},
    .run =
        [](const Options& options) {
          // Done once and outside the measured function, so that the figures contain only the
          // reading of the tables, 20 times with the usual options.
          engine::setContentFolder("build/content");
          return measure(options.at("times"), [] { game::CsvAssistant::Step(); });
        },
}};

}  // namespace
