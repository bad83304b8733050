// Numbers that tables and other programs rely on.
#include "game/spare/game_enum.h"

#include <gtest/gtest.h>

#include "game/protocol/values.h"
#include "game/tables/constants.h"

using namespace game;
using namespace game::GameEnum;

TEST(KindsOfCreatures, AreBitsOfTheirMasks) {
  // As bits, 287 is 256 + 16 + 8 + 4 + 2 + 1, and 274 is 256 + 16 + 2. All nine lowest bits make
  // 511, yet ePhantom is not among them.
  EXPECT_EQ(TypeOnlyMonsters, 287);
  EXPECT_EQ(TypeOnlyBoss, 274);
  EXPECT_EQ(TypeAll, 511);
  EXPECT_TRUE(IsInEntityType(TypeOnlyBoss, EntityType::eMinBoss));
  EXPECT_FALSE(IsInEntityType(TypeAll, EntityType::ePhantom));
  EXPECT_FALSE(IsInEntitySpecial(SpecialNotInvincible, EntitySpecial::eInvincible));
  EXPECT_FALSE(IsInEntitySpecial(SpecialAll, EntitySpecial::eNext));
}

TEST(AnswerCodes, SayWhenSomethingIsMissing) {
  std::string missing;
  // Tries all codes from 100 to 119, so the test also fails if another one of them, such as 112,
  // starts to count.
  for (int code = 100; code < 120; ++code) missing += isNotEnough(code) ? std::to_string(code) + " " : "";
  EXPECT_EQ(missing, "107 108 109 110 111 115 ");
}

TEST(TheRewardWheel, NeverStopsAtAWeightOfNothing) {
  const RewardTurnData wheel({{.item = 1, .weight = 1}, {.item = 2, .weight = 0}, {.item = 3, .weight = 3}});
  // The index counts from 0, so 1 is the second entry, the one with weight 0, and not item 1.
  for (int i = 0; i < 50; ++i) EXPECT_NE(wheel.Draw().index, 1);
}
