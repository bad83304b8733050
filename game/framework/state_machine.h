// A small machine of numbered states, for monsters, widgets and screens.
//
//   machine.CreateState(Dash)->AddEnterAction([this] { … }).AddUpdateAction([this](float dt) { … });
//   machine.ChangeState(Dash);
//
// The owner ticks it. A state may change or clear the machine from any of its own actions.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/delegate.h"
#include "game/engine.h"

namespace game {

class State {
 public:
  explicit State(int name) : Name(name) {}

  // A lambda or a Delegate; several are called in order of adding.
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
  float Timer = 0, Duration = 0;  // for the owner; the machine does not touch them
  Calls<> OnEnterStateAction, OnExitStateAction;
  Calls<int> OnExitSpecificStateAction;  // when this state is entered, with the name of the one before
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
  State* CreateState(int name);  // none when the name is taken
  void AddState(std::shared_ptr<State> state);
  void RemoveState(int name);  // a current one is left, but stays current until the next change
  void RemoveStatesWithout(const std::vector<int>& names);
  bool HasState(int name) const { return find(name) != nullptr; }

  void ChangeState(int name);  // nothing for an unknown name and for the current one
  void Update(float deltaTime);
  void Clear();  // forgets everything, without any exit action

  State* CurrentState() const { return _currentState.get(); }
  int CurrentStateName() const { return _currentState ? _currentState->Name : 0; }

 private:
  std::shared_ptr<State> find(int name) const;
  std::vector<std::shared_ptr<State>> _stateDict;  // a handful: searched from the front
  std::shared_ptr<State> _currentState;
};

class SimpleSwitch {
 public:
  explicit SimpleSwitch(bool on = false) : IsOn(on) {}
  bool TurnOn() { return turn(true); }  // false when it is on already
  bool TurnOff() { return turn(false); }
  void Turn() { turn(!IsOn); }

  bool IsOn;  // set directly, it tells nobody
  Calls<bool> OnStateChange;

 private:
  bool turn(bool on);
};

}  // namespace game
