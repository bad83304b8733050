/*
 * Checks how event values convert, and how a dispatcher hands events to its receivers, at once or
 * in a later Update. The receivers of a test append their marks and arguments to one string, so
 * order, number and content of the calls are compared as a single text. Receivers may change the
 * list, push further events or throw while an event is being delivered, and the expected strings
 * pin down what happens then. The last tests cover values parsed from text and objects owned by a
 * waiting event.
 */
#include "game/events/event_dispatcher.h"

#include <gtest/gtest.h>

using namespace game;

namespace {

enum class Fruit { Apple, Pear };

struct Hears : Thing {  // writes its mark for each event, then does something else
  // The string belongs to the test and is shared by its receivers; it has to outlive them.
  Hears(
      std::string* heard, char mark, std::function<void()> then = [] {})
      : heard(heard), mark(mark), then(then) {}
  void hear(const Event& event) {
    *heard += mark;
    // The argument follows the mark, so 'a' hearing an event with 7 adds "a7", and without
    // arguments just "a".
    if (event.narg() > 0) *heard += std::to_string(event.GetInt(0));
    then();
  }
  // The delegate is bound to this object's address. Two calls on the same object give delegates
  // that count as the same receiver, which is how the tests remove one or add it twice.
  EventDelegate call() { return EventDelegate::to<&Hears::hear>(this); }
  std::string* heard;
  char mark;
  std::function<void()> then;
};

}  // namespace

// Fractions are cut off, so 0.5 is 0 as a whole number and also false. Doubles too large for the
// target stop at its limit (1e30 becomes INT64_MAX or 255), while whole numbers wrap: -1 is 255 as
// a byte, UINT64_MAX is -1 as a long.
TEST(EventValues, ConvertBetweenNumbersAndNeverFail) {
  const struct {
    EventValue value;
    int type;
    int64_t asLong;
    double asDouble;
    uint8_t asByte;
    bool asBool;
  } cases[] = {
      {2.5f, EventValueType::FLOAT, 2, 2.5, 2, true},
      {0.5, EventValueType::DOUBLE, 0, 0.5, 0, false},
      {-1, EventValueType::INT, -1, -1, 255, true},
      {true, EventValueType::BOOL, 1, 1, 1, true},
      {1e30, EventValueType::DOUBLE, INT64_MAX, 1e30, 255, true},
      {UINT64_MAX, EventValueType::ULONG, -1, 18446744073709551615.0, 255, true},
      {7ll, EventValueType::LONG, 7, 7, 7, true},
      {vec3(1, 2, 3), EventValueType::VECTOR3, 0, 0, 0, false},
      {Fruit::Pear, EventValueType::OBJECT, 0, 0, 0, false},
      {nullptr, EventValueType::OBJECT, 0, 0, 0, false},
      {{}, 0, 0, 0, 0, false},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.value.type());
    EXPECT_EQ(c.value.type(), c.type);
    EXPECT_EQ(c.value.get<int64_t>(), c.asLong);
    EXPECT_EQ(c.value.get<double>(), c.asDouble);
    EXPECT_EQ(c.value.get<uint8_t>(), c.asByte);
    EXPECT_EQ(c.value.get<bool>(), c.asBool);
  }
  const EventValue values[] = {Fruit::Pear, "text", vec3(1, 2, 3)};
  const EventArgs args{values};
  EXPECT_EQ(*args.GetValue<Fruit>(0), Fruit::Pear);
  EXPECT_EQ(args.GetString(1), "text");
  // Index 0 holds no text and index 7 lies beyond the three values; both give an empty string
  // instead of failing.
  EXPECT_EQ(args.GetString(0) + args.GetString(7), "");
  EXPECT_EQ(args.Get<vec3>(2), vec3(1, 2, 3));
  // A vec3 isn't shortened to a vec2: a wrong type gives the zero value.
  EXPECT_EQ(args.Get<vec2>(2), vec2(0, 0));
  EXPECT_EQ(args.TryGetBool(-1), std::nullopt);
}

// The second registration of a is ignored, so the first push gives "ab". Removing a and adding it
// again puts it behind b, hence "b7a7". Event 6 has no receivers, and neither pushing it nor
// removing from it does harm.
TEST(EventBus, CallsEachReceiverOnceInOrderOfRegistration) {
  EventDispatcher bus;
  std::string heard;
  Hears a(&heard, 'a'), b(&heard, 'b');
  for (Hears* each : {&a, &b, &a}) bus.AddReceiver(5, each->call());
  bus.PushEvent(5);
  bus.RemoveReceiver(5, a.call());
  bus.AddReceiver(5, a.call());
  bus.PushEvent(5, 7);
  bus.PushEvent(6, 8);
  bus.RemoveReceiver(6, a.call());
  EXPECT_EQ(heard, "abb7a7");
}

TEST(EventBus, GoesOnWhileItsReceiversChange) {
  const struct {
    const char* what;
    // Runs inside the first receiver, or inside the third if byLast is set. What the push under
    // way still delivers is in now, what the following push delivers is in next.
    std::function<void(EventDispatcher&, Hears& first, Hears& second, Hears& third, Hears& late)> then;
    bool byLast;
    const char *now, *next;
  } cases[] = {
      {"one removes itself", [](auto& bus, auto& a, auto&, auto&, auto&) { bus.RemoveReceiver(1, a.call()); }, false,
       "abc", "bc"},
      {"one removes the next", [](auto& bus, auto&, auto& b, auto&, auto&) { bus.RemoveReceiver(1, b.call()); }, false,
       "ac", "ac"},
      {"one is added early", [](auto& bus, auto&, auto&, auto&, auto& d) { bus.AddReceiver(1, d.call()); }, false,
       "abcd", "abcd"},
      {"one is added by the last", [](auto& bus, auto&, auto&, auto&, auto& d) { bus.AddReceiver(1, d.call()); }, true,
       "abc", "abcd"},
      {"one fails", [](auto&, auto&, auto&, auto&, auto&) { throw std::runtime_error("on purpose"); }, false, "abc",
       "abc"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    EventDispatcher bus;
    std::string heard;
    Hears a(&heard, 'a'), b(&heard, 'b'), third(&heard, 'c'), late(&heard, 'd');
    (c.byLast ? third : a).then = [&] { c.then(bus, a, b, third, late); };
    for (Hears* each : {&a, &b, &third}) bus.AddReceiver(1, each->call());
    bus.PushEvent(1);
    EXPECT_EQ(heard, c.now);
    heard.clear();
    bus.PushEvent(1);
    EXPECT_EQ(heard, c.next);
  }
}

TEST(EventBus, DeliversNestedEventsFirstAndDelayedOnesInUpdate) {
  EventDispatcher bus;
  std::string heard;
  Hears inner(&heard, 'i'), second(&heard, 's');
  Hears first(&heard, 'f', [&] { bus.PushEvent(2); });
  bus.AddReceiver(1, first.call());
  bus.AddReceiver(1, second.call());
  bus.AddReceiver(2, inner.call());
  bus.PushEventDelay(1);
  EXPECT_EQ(heard, "");
  bus.Update();
  EXPECT_EQ(heard, "fis");

  heard.clear();
  // The mark is written before this runs, so the sizes seen are 1, 2, 3 and 4; the fourth call
  // pushes nothing and the update can end.
  inner.then = [&] {
    if (heard.size() < 4) bus.PushEventDelay(2);
  };
  bus.PushEventDelay(2);
  bus.Update();
  EXPECT_EQ(heard, "iiii") << "what is pushed during the update belongs to it";

  heard.clear();
  // With a limit of 2, one Update delivers two of the five waiting events, the oldest first.
  EventDispatcher slow(2);
  slow.AddReceiver(3, second.call());
  for (int i = 0; i < 5; ++i) slow.PushEventDelay(3, i);
  slow.Update();
  EXPECT_EQ(heard, "s0s1");
}

TEST(EventBus, TakesValuesAsTheyWereWritten) {
  const struct {
    const char* written;
    int kind;
    double number;
  } cases[] = {{"7", EventValueType::INT, 7},
               {"-2.5", EventValueType::FLOAT, -2.5},
               {"true", EventValueType::BOOL, 1},
               {"7a", EventValueType::OBJECT, 0},
               {"", EventValueType::OBJECT, 0}};
  std::vector<EventValue> values;
  for (const auto& c : cases) {
    values.push_back(EventValue::SetAny(c.written));
    EXPECT_EQ(values.back().type(), c.kind) << c.written;
    EXPECT_EQ(values.back().get<double>(), c.number) << c.written;
  }
  EXPECT_EQ(*values[3].as<std::string>(), "7a");

  EventDispatcher bus;
  std::string heard;
  bus.AddReceiver(5, EventDelegate::with({}, [&](const Event& event) { heard += std::to_string(event.narg()); }));
  // The count is held between 0 and the five values there are: 2 stays 2, 99 becomes 5 and -1
  // becomes 0. The last argument chooses between delivery at once and in the next Update.
  for (const int narg : {2, 99, -1}) bus.PushEventForDebug(5, values, narg, true);
  bus.PushEventForDebug(5, values, 1, false);
  EXPECT_EQ(heard, "250") << "as many as both say";
  bus.Update();
  EXPECT_EQ(heard, "2501");
}

TEST(EventBus, KeepsObjectsAliveUntilTheyAreDelivered) {
  EventDispatcher bus;
  std::string heard;
  auto thing = std::make_shared<std::string>("thing");
  // Watches the object without owning it. Once thing is reset, the waiting event is its last
  // owner, and delivery has to release it.
  const std::weak_ptr<std::string> seen = thing;
  const auto reads =
      EventDelegate::with({}, [&](const Event& event) { heard = **event.GetValue<std::shared_ptr<std::string>>(0); });
  bus.AddReceiver(1, reads);
  bus.PushEventDelay(1, thing);
  thing.reset();
  EXPECT_FALSE(seen.expired());
  bus.Update();
  EXPECT_EQ(heard, "thing");
  EXPECT_TRUE(seen.expired());
}
