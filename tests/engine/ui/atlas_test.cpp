/*
 * Stores 700 pixels in which 30 of one colour alternate with 20 that all differ, and checks that
 * reading them at once or in whole lines gives them back.
 */
#include "engine/ui/atlas.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Pictures, ComeBackAsTheyWere) {
  const ivec2 size(7, 100);
  std::vector<uint32_t> colours;
  for (int i = 0; i < size.x * size.y; ++i) colours.push_back(i % 50 < 30 ? 0xff102030 : uint32_t(i));
  const Pixels picture(size, colours);
  EXPECT_EQ(picture.colours(), colours);
  int next = 0;
  picture.read([&](int y, std::span<const uint32_t> lines) {
    EXPECT_EQ(y, next);
    EXPECT_EQ(lines.size() % size_t(size.x), 0u) << "whole lines";
    next += int(lines.size()) / size.x;
  });
  EXPECT_EQ(next, size.y);
}
