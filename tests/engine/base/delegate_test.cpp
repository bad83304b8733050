/*
 * Exercises weak references, delegates and lists of delegates against targets that get destroyed
 * or freed. The callbacks append to strings, so a test reads off which calls arrived and in what
 * order. Base keeps the two ends of a target apart: destroy() calls forget() while the memory
 * stays, and resetting the unique_ptr frees it.
 */
#include "engine/base/delegate.h"

#include <gtest/gtest.h>

#include <string>

using namespace engine;

namespace {

struct Base : Thing {
  std::string heard;
  void hear(int value) { heard += std::to_string(value); }
  void shout(int value) { heard += "!" + std::to_string(value); }
  void destroy() { forget(); }
};
struct Derived : Base {};

}  // namespace

TEST(Refs, ReadAsNoneFromDestroyOnAndNeverAsTheNextOwnerOfThePlace) {
  auto thing = std::make_unique<Base>();
  const Ref<Base> ref = thing.get(), same = ref;
  EXPECT_TRUE(ref);
  thing->destroy();
  EXPECT_FALSE(ref);
  EXPECT_EQ(ref, nullptr);
  EXPECT_EQ(ref, same) << "a dead name still equals itself";
  thing.reset();
  // The new object is expected in the slot index that the freed one gave back, so a reference that
  // compared the index alone would now read as alive.
  const Base next;
  EXPECT_EQ(next.slot().index, ref.slot().index);
  EXPECT_FALSE(ref);
}

TEST(Delegates, AreEqualForTheSameTargetAndFunction) {
  Derived one, other;
  const auto made = Delegate<int>::to<&Base::hear>(&one);
  EXPECT_EQ(made, Delegate<int>::to<&Base::hear>(static_cast<Base*>(&one)));
  EXPECT_NE(made, Delegate<int>::to<&Base::shout>(&one));
  EXPECT_NE(made, Delegate<int>::to<&Base::hear>(&other));
  const auto lambda = Delegate<int>::with({}, [](int) {});
  EXPECT_EQ(lambda, Delegate<int>(lambda));
  // Two lambdas with the same text still have different types, so they count as different
  // functions.
  EXPECT_NE(lambda, Delegate<int>::with({}, [](int) {}));
}

TEST(Delegates, ReachADestroyedTargetUntilItIsFreed) {
  auto thing = std::make_unique<Base>();
  std::string heard;
  const auto method = Delegate<int>::to<&Base::hear>(thing.get());
  const auto lambda = Delegate<int>::with(thing.get(), [&](int value) { heard += std::to_string(value); });
  thing->destroy();
  method(1);
  lambda(1);
  EXPECT_EQ(thing->heard, "1");
  thing.reset();
  method(2);
  lambda(2);
  EXPECT_EQ(heard, "1");
}

TEST(Calls, RunTheListAsItStoodAtTheStart) {
  Calls<int> calls;
  std::string order;
  const auto third = Delegate<int>::with({}, [&](int) { order += "c"; });
  const auto late = Delegate<int>::with({}, [&](int) { order += "d"; });
  // The first run starts with this one and third and gives "ac", although third is taken out and
  // late put in meanwhile. The second gives "ad": the late that is added during it isn't heard
  // yet.
  calls += Delegate<int>::with({}, [&](int) {
    order += "a";
    calls -= third;
    calls += late;
  });
  calls += third;
  calls(0);
  EXPECT_EQ(order, "ac");
  order.clear();
  calls(0);
  EXPECT_EQ(order, "ad");
  calls = third;
  order.clear();
  calls(0);
  EXPECT_EQ(order, "c");
}
