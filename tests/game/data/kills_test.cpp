#include "benchmarks/kills/kills.h"

#include <gtest/gtest.h>

TEST(AKilledGame, LeavesAWholeRecord) {  // `./bench kills` does it a hundred times, and says how old the record gets
  const kills::Outcome outcome = kills::run(6);
  EXPECT_EQ(outcome.kills, 6);
}
