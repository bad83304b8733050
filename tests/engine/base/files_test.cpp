#include "engine/base/files.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(AFile, ThatTheDiskCannotReadIsNone) {
  EXPECT_EQ(readFile("/proc/self/mem"), std::nullopt) << "nothing lies at its beginning, which is an error of reading";
  EXPECT_EQ(readFile("/proc/self"), std::nullopt);
  EXPECT_GT(readFile("/proc/self/status").value_or("").size(), 100u) << "its length isn't known before";
}
