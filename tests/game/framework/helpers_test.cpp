// Collections, registries, tasks, places on the screen and JSON.
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <set>

#include "engine/ui/canvas.h"
#include "game/framework/class_registry.h"
#include "game/framework/collections.h"
#include "game/framework/json.h"
#include "game/spare/camera_helper.h"
#include "game/spare/link_node.h"
#include "game/spare/screen_place.h"
#include "game/spare/task_graph.h"

using namespace game;

namespace {

struct Base {
  virtual ~Base() = default;
  virtual int number() const = 0;
};
template <int N>
struct Numbered : Base {
  int number() const override { return N; }
};
// Registered as 3, 1, 2 on purpose, so that the test can tell the order by key from the order of
// registration.
AT_START(ClassHelper::registerClass<Base, Numbered<3>>(3) && ClassHelper::registerClass<Base, Numbered<1>>(1) &&
         ClassHelper::registerClass<Base, Numbered<2>>(2));

// Gives the same answer on each update and counts the updates in an int that the caller owns and
// must keep alive.
struct Counts : TaskBase {
  Counts(int* ticks, TaskState answer) : ticks(ticks), answer(answer) {}
  TaskState Update(float) override { return ++*ticks, answer; }
  int* ticks;
  TaskState answer;
};

}  // namespace

TEST(Collections, RefuseDoublesAndKeepTheFirst) {
  using namespace DictionaryExtension;
  std::map<int, std::string> dict;
  EXPECT_TRUE(AddValue(dict, 1, "a"));
  // The key is taken, so the first value stays.
  AddValueAndLogError(dict, 1, "b");
  EXPECT_EQ(*GetValue(dict, 1), "a");
  EXPECT_EQ(GetValueLogError(dict, 2), nullptr);
  EXPECT_EQ(GetValueOrDefault(dict, 2, "none"), "none");

  std::map<int, std::vector<int>> lists;
  EXPECT_TRUE(AddValueToList(lists, 1, 5, false));
  // The last argument says whether a value may be in the list twice.
  EXPECT_FALSE(AddValueToList(lists, 1, 5, false));
  EXPECT_TRUE(AddValueToList(lists, 1, 5, true));
  AddValueToListAndMerge(lists, 1, {7});
  EXPECT_EQ(lists[1], (std::vector{5, 5, 7}));

  std::set<int> set;
  EXPECT_TRUE(ListExtension::AddUniqueValue(set, 1));
  EXPECT_FALSE(ListExtension::AddUniqueValue(set, 1));
}

TEST(ClassRegistries, MakeOneOfEachInTheirOwnOrder) {
  std::vector<int> numbers;
  for (const auto& made : ClassHelper::CreateAllDerivedClass<Base>()) numbers.push_back(made->number());
  EXPECT_EQ(numbers, (std::vector{1, 2, 3}));
}

// A task that succeeds is dropped after that update, so it counts 1. One that answers Break stays
// and is updated again, which gives 3 until its tag is removed before the fourth update.
TEST(Tasks, RunUntilTheySucceedOrAreTakenBack) {
  TaskManager manager;
  int successes = 0, breaks = 0;
  manager.Add("x", std::make_shared<Counts>(&successes, TaskState::Success));
  manager.Add("y", std::make_shared<Counts>(&breaks, TaskState::Break));
  for (int i = 0; i < 3; ++i) manager.OnUpdate(0.1f);
  manager.RemoveTag("y");
  manager.OnUpdate(0.1f);
  EXPECT_EQ(successes, 1);
  EXPECT_EQ(breaks, 3);
}

TEST(Tasks, WaitForOthersInARowOrSideBySide) {
  const auto seconds = [](float time) { return std::make_shared<TaskWait>(time); };
  const auto lasts = [](TaskBase& task) {  // in ticks of a tenth of a second
    int ticks = 1;
    while (task.Update(0.1f) == TaskState::Running) ++ticks;
    return ticks;
  };
  TaskQueue row;
  TaskParallel side;
  for (const float time : {0.25f, 0.15f}) row.AddTask(seconds(time)), side.AddTask(seconds(time));
  // In a row, 0.25 seconds take 3 ticks and 0.15 take 2. The time left over in a tick is not
  // passed on, or the 0.4 seconds together would take 4.
  EXPECT_EQ(lasts(row), 5);
  EXPECT_EQ(side.Count(), 2);
  // Side by side the longest task decides, and finished tasks are taken out.
  EXPECT_EQ(lasts(side), 3);
  EXPECT_EQ(side.Count(), 0);

  int ticks = 0;
  side.AddTask(std::make_shared<Counts>(&ticks, TaskState::Break));
  side.AddTask(std::make_shared<Counts>(&ticks, TaskState::Success));
  // The first task breaks off, so the second is not updated in this tick and the count stays at 1.
  EXPECT_EQ(side.Update(0.1f), TaskState::Break);
  EXPECT_EQ(ticks, 1);

  bool open = false;
  // Without a time limit the condition is waited for however long it takes. With 0.45 seconds the
  // waiting ends in the fifth tick although the condition still fails.
  TaskConditional patient([&] { return open; }), hasty([&] { return open; }, 0.45f);
  EXPECT_EQ(lasts(hasty), 5);
  EXPECT_EQ(patient.Update(100), TaskState::Running);
  open = true;
  EXPECT_EQ(patient.Update(0), TaskState::Success);
  TaskImmediately now([&] { open = false; });
  EXPECT_EQ(now.Update(0), TaskState::Success);
  EXPECT_FALSE(open);
}

TEST(Tasks, RunTheHeaviestFirstUntilOneBreaksOff) {
  struct Step : TaskItemBase {
    Step(std::string named, int weight, std::string& heard) : TaskItemBase(weight), name(named), told(heard) {}
    std::string name, &told;
    // The task has succeeded as soon as it starts, so each tick can finish one and start the next.
    void OnStart() override { told += name, State = TaskState::Success; }
    void OnFinish() override { told += "."; }
  };
  std::string told;
  TaskWeightHandler<Step> steps;
  const auto add = [&](const char* name, int weight) {
    steps.Add(std::make_shared<Step>(name, weight, told));
    return weight;
  };
  for (const auto& [name, weight] : {std::pair("c", 5), {"a", 9}, {"e", 0}, {"d", 5}, {"b", 7}}) add(name, weight);
  steps.Update(1);
  EXPECT_EQ(told, "") << "nobody has started them";
  steps.Start();
  for (int tick = 0; tick < 5; ++tick) steps.Update(1);
  // Start and five ticks give six starts and five finishes. Equal weights keep the order in which
  // they were added, c before d, and after the last one it begins again with a.
  EXPECT_EQ(told, "a.b.c.d.e.a");
  // While a is running, b is next and is taken out, so c moves up and gets the break. In the
  // following ticks a finishes, c starts and finishes, and nothing comes after it.
  steps.Remove(steps.GetNext());
  steps.GetNext()->ForceBreak = true;
  for (int tick = 0; tick < 5; ++tick) steps.Update(1);
  EXPECT_EQ(told, "a.b.c.d.e.a.c.");
}

TEST(Links, KeepTheirPlacesWhenAGridIsHungOnAnother) {
  using namespace LinkNodeExtension;
  LinkNode home{.Y = 1}, a, b, c;
  LinkToParam(b, LinkNode::Right, a, false);
  LinkToParam(c, LinkNode::Up, b, false);
  // Here a brings along the nodes already hung on it. It goes to row 0 below home, b stays at its
  // right, and c above b lands beside home at (1, 1). The map lists the lowest row first.
  LinkToParam(a, LinkNode::Down, home, true);
  EXPECT_EQ(GetLinkMap(c), (std::vector<std::vector<LinkNode*>>{{&a, &b}, {&home, &c}}));
  EXPECT_EQ(std::pair(c.X, c.Y), std::pair(1, 1));
}

TEST(Timers, FinishOnce) {
  SimpleTimer timer;
  int finished = 0;
  timer.Start(1, [&] { ++finished; });
  // Steps of 0.4 pass the full second at the third update, with 1.2. Later updates must not call
  // the action again.
  for (const int expected : {0, 0, 1, 1, 1}) {
    timer.Update(0.4f);
    EXPECT_EQ(finished, expected);
  }
}

TEST(ScreenPlaces, CountFromTheMiddleOfTheRealCanvas) {
  const auto before = std::pair(Utils::toView, Utils::uiSize);
  Utils::toView = [](vec3 world) { return vec2(world.x, world.z); };
  Utils::uiSize = [] { return vec2(1080, 2340); };
  EXPECT_EQ(Utils::World2Screen({0.5f, 9, 0.5f}), vec3(0, 0, 0));
  EXPECT_EQ(Utils::World2Screen({1, 9, 0}), vec3(540, -1170, 0));
  EXPECT_EQ(Utils::World2ScreenPos({1, 9, 0}), vec2(1080, 0));
  EXPECT_EQ(Utils::ScreenPosToUIPos(screenSize()), vec2(540, 1170));
  std::tie(Utils::toView, Utils::uiSize) = before;
  // Half the width of 540 less half the box, 50, and the margin of 10 leaves room up to 480 on
  // either side. So -530 is pulled in to -480, and 470 stays.
  EXPECT_EQ(Utils::GetValidPositionWithInScreen({-530, 7, 0}, {100, 1}, 10).x, -480);
  EXPECT_EQ(Utils::GetValidPositionWithInScreen({470, 7, 0}, {100, 1}, 10).x, 470);
}

TEST(ScreenPlaces, OfRectanglesLieInTheWorldOfTheUi) {
  const auto before = std::pair(Utils::toView, Utils::uiSize);
  Utils::toView = [](vec3 world) { return vec2(world.x, world.z); };
  Object& screen = create("screen");
  screen.add<Canvas>();
  Rect& box = *create("box", &screen).rect();
  box.setAnchors({0, 0}, {0, 0});
  box.setSizeDelta({200, 100});
  box.setAnchored({300, 400});
  box.object().setScale({2, 2, 1});
  // Scaled by two, the box is 400 by 200 around (300, 400), so its lower left corner lies at (100,
  // 300).
  EXPECT_EQ(Utils::GetWorldRect(box), vec4(100, 300, 400, 200));
  // The other way the scale divides: (0 - 300) / 2 is -150 and (0 - 400) / 2 is -200.
  EXPECT_EQ(Utils::WorldPositionToRectTransformPosition(box, {0, 9, 0}), vec2(-150, -200));
  std::tie(Utils::toView, Utils::uiSize) = before;
  destroyAll();
}

TEST(Cameras, ShowTheWholeDesignOnAnyScreen) {
  using CameraHelper::AutoCalculateVerticalCameraOrthographicSize;
  // On a narrower screen the width must fit: 1080 / 0.45 is a height of 2400, and half of it at
  // 100 pixels a unit is 12. On a wider one the height of 1920 decides, which gives 9.6.
  EXPECT_FLOAT_EQ(AutoCalculateVerticalCameraOrthographicSize(1080, 1920, 0.45f), 12);
  EXPECT_FLOAT_EQ(AutoCalculateVerticalCameraOrthographicSize(1080, 1920, 0.75f), 9.6f);
}

TEST(JsonTexts, GiveTheDefaultWhenTheyCannotBeRead) {
  EXPECT_EQ(Utils::DeserializeObject<std::vector<int>>("[1, 2]"), (std::vector{1, 2}));
  // Nothing at all, a text cut short, an object instead of a list and an element of the wrong type
  // are all answered with an empty list.
  for (const char* text : {"", "[1,", "{\"a\": 1}", "[\"a\"]"}) {
    EXPECT_EQ(Utils::DeserializeObject<std::vector<int>>(text), std::vector<int>{}) << text;
  }
}
