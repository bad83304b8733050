/*
 * Checks the order in which states are left, entered and updated, also when their own actions
 * change the machine meanwhile. Three states write marks to one text: plus for enter, minus for
 * exit and a bare letter for an update. The expected texts are therefore traces of the calls. The
 * switch and the simpler state controller are checked in the same way.
 */
#include "game/framework/state_machine.h"

#include <gtest/gtest.h>

#include "game/spare/state_controller.h"

using namespace game;

namespace {

struct Machine : testing::Test {
  StateMachine machine;
  std::string heard;
  void SetUp() override {
    for (const int name : {1, 2, 3}) {
      const std::string mark(1, char('a' + name - 1));
      State& state = *machine.CreateState(name);
      state.AddEnterAction([=, this] { heard += "+" + mark; }).AddExitAction([=, this] { heard += "-" + mark; });
      state.AddUpdateAction([=, this](float) { heard += mark; });
      // In spite of its name this is raised on the state being entered, before its enter actions,
      // with the state left behind, or 0 at the first change.
      state.OnExitSpecificStateAction +=
          Delegate<int>::with({}, [this](int last) { heard += " from" + std::to_string(last); });
    }
  }
};

}  // namespace

TEST_F(Machine, LeavesThenEntersAndNeverReenters) {
  machine.Update(1);
  // The second 1 is the current state already and 9 does not exist, so neither leaves a trace.
  for (const int name : {1, 1, 9, 2}) machine.ChangeState(name);
  machine.Update(1);
  EXPECT_EQ(heard, " from0+a-a from1+bb");
  EXPECT_EQ(machine.CreateState(2), nullptr);
  EXPECT_EQ(machine.CurrentStateName(), 2);
}

TEST_F(Machine, MayBeChangedAndClearedByItsOwnActions) {
  machine.ChangeState(1);
  bool once = true;
  machine.CurrentState()->AddExitAction([&] {
    // State 1 is still current while it is being left, so the inner change runs its exit actions
    // again. Without the guard that would go on for ever. The outer change then goes on to 2
    // without running the exit actions of 3.
    if (std::exchange(once, false)) machine.ChangeState(3);
  });
  heard.clear();
  machine.ChangeState(2);
  EXPECT_EQ(heard, "-a-a from1+c from3+b") << "the state that the exit action chose counts as the one before";

  heard.clear();
  // Clearing during an update does not cut the update short: the action after it still runs, and
  // the next update finds no state.
  machine.CurrentState()->AddUpdateAction([this](float) { machine.Clear(); }).AddUpdateAction([this](float) {
    heard += "!";
  });
  machine.Update(1);
  machine.Update(1);
  EXPECT_EQ(heard, "b!");
}

TEST_F(Machine, KeepsARemovedStateUntilTheNextChange) {
  machine.ChangeState(1);
  heard.clear();
  // The exit actions run at once, yet the state is still updated, and they run a second time at
  // the next change.
  machine.RemoveState(1);
  machine.Update(1);
  machine.ChangeState(2);
  EXPECT_EQ(heard, "-aa-a from1+b");
  machine.RemoveStatesWithout({3});
  EXPECT_FALSE(machine.HasState(2));
  EXPECT_TRUE(machine.HasState(3));
}

TEST(Switches, TellOnlyRealChanges) {
  SimpleSwitch light;
  std::string heard;
  light.OnStateChange += Delegate<bool>::with({}, [&](bool on) { heard += on ? "1" : "0"; });
  EXPECT_TRUE(light.TurnOn());
  EXPECT_FALSE(light.TurnOn());
  light.Turn();
  EXPECT_EQ(heard, "10");
}

TEST(StateControllers, EnterBeforeTheyCountAsCurrent) {
  SimpleStateController states;
  std::string heard;
  for (const char* name : {"a", "b"}) {
    const auto state = states.CreateState(name);
    state->OnEnterAction = [&, name](const std::string& last) {
      heard += "+" + std::string(name) + "<" + last + (states.GetCurrentState() ? "." : "");
    };
    state->OnExitAction = [&, name](const std::string& next) { heard += "-" + std::string(name) + ">" + next; };
  }
  // Asking for an existing name does not replace the state, since the actions set above are still
  // heard.
  EXPECT_EQ(states.CreateState("a")->StateName, "a");
  for (const char* name : {"a", "a", "none", "b"}) states.ActiveState(name);
  states.AllowEnterSameState = false;
  states.ActiveState("b");
  states.DeInit();
  // The dot marks that a state was current on entry, so it is missing the first time. Entering a
  // again leaves it first, the unknown name does nothing, and DeInit leaves b with an empty next
  // name.
  EXPECT_EQ(heard, "+a<-a>a+a<a.-a>b+b<a.-b>");
}
