// The seeded generator and the pickers by weight.
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "game/framework/weight_random.h"

using namespace game;

TEST(SeededChance, GivesTheNumbersOfItsFamily) {
  XRandom random(42);
  // Exact values pin the algorithm itself, since a changed one could still pass the checks of
  // spread below.
  EXPECT_EQ(random.nextInt(), -1170105035);
  EXPECT_EQ(random.nextInt(), 234785527);
  EXPECT_EQ(XRandom(42).nextInt(10), 0);
  EXPECT_EQ(random.nextInt(5, 5), 5);
  // An empty or reversed range gives its lower bound, while a single bound of 0 throws.
  EXPECT_EQ(random.nextInt(5, 2), 5);
  EXPECT_THROW(random.nextInt(0), std::invalid_argument);
  double sum = 0, squares = 0;
  for (int i = 0; i < 10000; ++i) {
    const int value = random.nextInt(-3, 4), bounded = random.nextInt(1000000007);
    ASSERT_TRUE(value >= -3 && value < 4 && bounded >= 0 && bounded < 1000000007);
    ASSERT_TRUE(random.nextDouble() < 1 && random.nextFloat() < 1);
    const double gaussian = random.nextGaussian();
    sum += gaussian;
    squares += gaussian * gaussian;
  }
  // The mean of 10000 draws strays by about 0.01 and that of the squares by about 0.014, so 0.05
  // leaves room.
  EXPECT_NEAR(sum / 10000, 0, 0.05);
  EXPECT_NEAR(squares / 10000, 1, 0.05);
}

TEST(PickingByWeight, FollowsTheWeights) {
  WeightRandom<> picker;
  EXPECT_TRUE(picker.IfEmpty());
  EXPECT_THROW(picker.GetRandom(), std::logic_error);
  for (const auto& [id, weight] : {std::pair(1, 1), {9, 0}, {2, 3}}) picker.Add(id, weight);
  EXPECT_EQ(picker.ToString(), "1:1 9:0 2:3 ");
  std::map<int, int> drawn;
  for (int i = 0; i < 4000; ++i) ++drawn[picker.GetRandom()];
  EXPECT_EQ(drawn.count(9), 0u);
  // Weight 3 out of 4 makes 3000 of 4000 draws expected. The usual deviation is about 27, so 150
  // rarely fails by chance.
  EXPECT_NEAR(drawn[2], 3000, 150);
}

TEST(PickingByWeight, LimitsHowOftenOneComesInARow) {
  for (const int limit : {0, 1, 2}) {
    WeightRandomCount picker(limit, 3);
    std::set<int> seen;
    int last = -1, run = 0, longest = 0;
    for (int i = 0; i < 500; ++i) {
      const int id = picker.GetRandom();
      run = id == last ? run + 1 : 1;
      longest = std::max(longest, run);
      last = id;
      seen.insert(id);
    }
    // A limit of 0 works like 1: no number comes twice running. With 2, runs of two must turn up,
    // but none of three.
    EXPECT_EQ(longest, std::max(limit, 1));
    EXPECT_EQ(seen.size(), 3u);
  }
  WeightRandomCount alone(1);
  alone.Add(7, 1);
  alone.Add(8, 0);
  // 8 has no weight, so 7 comes twice in spite of the limit of 1.
  EXPECT_EQ(alone.GetRandom() + alone.GetRandom(), 14) << "the only one that can be drawn may repeat";
}

TEST(PickingByWeight, RepeatsWithItsSeedAndCanTakeOut) {
  const auto draws = [](int64_t seed) {
    RandomWeight<int> bag(seed);
    // The weight comes first here, unlike in WeightRandom, so the value i * i has the weight i.
    for (int i = 0; i < 20; ++i) bag.Add(i, i * i);
    return bag.Peek(30);
  };
  EXPECT_EQ(draws(5), draws(5));
  EXPECT_NE(draws(5), draws(6));

  RandomWeight<std::string> bag(1);
  for (const char* value : {"a", "b", "c", "d"}) bag.Add(2, value);
  bag.Remove("d");
  // Removing a value that is not there changes nothing.
  bag.Remove("none");
  const auto all = bag.Dequeue(3);
  EXPECT_EQ(std::set(all.begin(), all.end()), (std::set<std::string>{"a", "b", "c"}));
  EXPECT_EQ(bag.Count(), 0);
  // An empty bag gives an empty value and does not throw.
  EXPECT_EQ(bag.Dequeue(), "");
}

TEST(Mixing, KeepsWhatIsThere) {
  std::vector<int> list{1, 2, 3, 4, 5, 6, 7, 8}, before = list;
  // With 0 as the second argument the list stays as it was.
  Utils::MixList(list, 0);
  EXPECT_EQ(list, before);
  Utils::MixList(list, 3);
  EXPECT_NE(list, before);
  EXPECT_TRUE(std::is_permutation(list.begin(), list.end(), before.begin()));
}
