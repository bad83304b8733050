// A short form of tools/evening/losses: one player, whose game is killed a few times.
#include <gmock/gmock.h>

#include "engine/base/files.h"
#include "tests/server/program.h"

namespace {

struct Sitting {
  std::string log;
  int result;
};

// Runs the program once to its end. The script and the witness's ledger lie beside the data
// folder, so they outlast a killed run. An empty line means that the output is over, and only then
// is the result fetched.
Sitting sit(const std::filesystem::path& data, int seed, const std::string& words) {
  const std::string script = data.string() + ".script";
  engine::writeFile(script, "veteran\nwitness " + data.string() + ".ledger\n" + words);
  Program game({"evening", "--blind", "--data", data, "--seed", std::to_string(seed), "--script", script});
  Sitting sitting;
  for (std::string line; !(line = game.line()).empty();) sitting.log += line + "\n";
  sitting.result = game.end(false);
  return sitting;
}

}  // namespace

TEST(WhatAPlayerWasShown, IsKeptOnceHoweverOftenAllIsKilled) {
  const auto folder = std::filesystem::temp_directory_path() / ("losses-" + std::to_string(::getpid()));
  // The four runs share one folder, so losses would add up. Each has to die by a signal, or
  // nothing was tested; the last run takes no risk and must end with 0.
  for (int seed = 1; seed <= 4; ++seed) {
    const Sitting risky = sit(folder / "player", seed, "risk 2");
    EXPECT_TRUE(WIFSIGNALED(risky.result)) << risky.log;
  }
  const Sitting last = sit(folder / "player", 1, "books");
  EXPECT_EQ(last.result, 0) << last.log;
  EXPECT_THAT(last.log, testing::HasSubstr("ledger:"));
  std::filesystem::remove_all(folder);
}
