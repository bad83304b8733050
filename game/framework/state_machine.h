// A small machine with numbered states, for monsters, widgets and screens.
//
//   machine.CreateState(Dash)->AddEnterAction([this] { … }).AddUpdateAction([this](float dt) { … });
//   machine.ChangeState(Dash);
//
// The owner must update it. Any action of a state may change the state or clear the machine.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/delegate.h"
#include "game/engine.h"

namespace game {

class State {
 public:
  explicit State(int name) : Name(name) {}

  // Takes a lambda or a Delegate. Several actions are called in the order in which they were added.
  template <class F>
  State& AddEnterAction(F action) {
    OnEnterStateAction += made<>(std::move(action));
    return *this;
  }
  template <class F>
  State& AddExitAction(F action) {
    OnExitStateAction += made<>(std::move(action));
    return *this;
  }
  template <class F>
  State& AddUpdateAction(F action) {
    OnUpdateStateAction += made<float>(std::move(action));
    return *this;
  }

  int Name;
  float Timer = 0, Duration = 0;  // for the owner; the machine doesn't use them
  Calls<> OnEnterStateAction, OnExitStateAction;
  Calls<int> OnExitSpecificStateAction;  // when this state is entered, with the previous state's name
  Calls<float> OnUpdateStateAction;

 private:
  template <class... A, class F>
  static Delegate<A...> made(F action) {
    if constexpr (std::is_same_v<F, Delegate<A...>>) {
      return action;
    } else {
      return Delegate<A...>::with({}, std::move(action));
    }
  }
};

class StateMachine {
 public:
  State* CreateState(int name);  // null if the name is taken
  void AddState(std::shared_ptr<State> state);
  void RemoveState(int name);  // the current state exits, but stays current until the next change
  void RemoveStatesWithout(const std::vector<int>& names);
  bool HasState(int name) const { return find(name) != nullptr; }

  void ChangeState(int name);  // does nothing if the name is unknown or current
  void Update(float deltaTime);
  void Clear();  // removes everything, without exit actions

  State* CurrentState() const { return currentState_.get(); }
  int CurrentStateName() const { return currentState_ ? currentState_->Name : 0; }

 private:
  std::shared_ptr<State> find(int name) const;
  std::vector<std::shared_ptr<State>> states_;  // few enough for a linear search
  std::shared_ptr<State> currentState_;
};

class SimpleSwitch {
 public:
  explicit SimpleSwitch(bool on = false) : IsOn(on) {}
  bool TurnOn() { return turn(true); }  // false if it is on already
  bool TurnOff() { return turn(false); }
  void Turn() { turn(!IsOn); }

  bool IsOn;  // setting it directly doesn't call OnStateChange
  Calls<bool> OnStateChange;

 private:
  bool turn(bool on);
};

}  // namespace game
