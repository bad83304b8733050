/*
 * Checks a message hub whose callbacks write to one string. Callbacks may add, remove, broadcast
 * or throw while a message is delivered, and the order of the marks shows when that takes effect.
 */
#include "game/events/listener.h"

#include <gtest/gtest.h>

using namespace game;

namespace {

struct Hub : testing::Test {
  Listener hub;
  std::string heard;
  Listener::Callback writes(
      char mark, std::function<void()> then = [] {}) {
    return Listener::Callback::with({}, [=, this](const EventArgs& args) {
      heard += mark;
      if (args.narg() > 0) heard += std::to_string(args.GetInt(0));
      then();
    });
  }
};

}  // namespace

TEST_F(Hub, FinishesAMessageBeforeItDoesWhatItsCallbacksAskFor) {
  Listener::Callback once;
  // Though added twice, it is called once. Its requests wait until b has heard "A": then x gets 1,
  // and n, added last, first hears the second broadcast.
  once = writes('a', [&] {
    hub.Remove("A", once);
    hub.Broadcast("B", 1);
    hub.Add("A", writes('n'));
  });
  hub.Add("A", once);
  hub.Add("A", writes('b'));
  hub.Add("A", once);
  hub.Add("B", writes('x'));
  hub.Broadcast("A");
  EXPECT_EQ(heard, "abx1");
  hub.Broadcast("A", 2);
  EXPECT_EQ(heard, "abx1b2n2");
}

TEST_F(Hub, KeepsStoredMessagesForTheFirstWhoComes) {
  hub.BroadcastStorageMessage("K", 1);
  hub.BroadcastStorageMessage("K", 2);
  hub.Add("K", writes('f'));
  hub.Add("K", writes('g'));
  EXPECT_EQ(heard, "f1f2");
}

// What a callback asked for before it threw is still done: "abc" comes from the first broadcast,
// the last c from the second.
TEST_F(Hub, OutlivesAFailingCallback) {
  hub.Add("A", writes('a', [&] {
            hub.Broadcast("B");
            throw std::runtime_error("on purpose");
          }));
  hub.Add("A", writes('b'));
  hub.Add("B", writes('c'));
  hub.Broadcast("A");
  hub.Broadcast("B");
  EXPECT_EQ(heard, "abcc");
  hub.Clear();
  hub.Broadcast("A");
  EXPECT_EQ(heard, "abcc");
}
