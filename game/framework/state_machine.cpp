/*
 * Runs numbered states that call their owner's actions when they are entered, left and updated. A
 * change goes from the old state's exit actions through the new state's OnExitSpecificStateAction
 * to the enter actions. The current state is held apart from the list, so it can still be updated
 * after its removal from there.
 */
#include "game/framework/state_machine.h"

#include <algorithm>

namespace game {

std::shared_ptr<State> StateMachine::find(int name) const {
  for (const auto& state : states_) {
    if (state->Name == name) return state;
  }
  return nullptr;
}

State* StateMachine::CreateState(int name) {
  if (HasState(name)) return nullptr;
  return states_.emplace_back(std::make_shared<State>(name)).get();
}

void StateMachine::AddState(std::shared_ptr<State> state) {
  if (!HasState(state->Name)) states_.push_back(std::move(state));
}

void StateMachine::RemoveState(int name) {
  const auto state = find(name);
  if (!state) return;
  if (name == CurrentStateName()) state->OnExitStateAction();
  // Erased by pointer, which stays right if an exit action has changed the list.
  std::erase(states_, state);
}

// Unlike RemoveState, this calls no exit action, even if the current state is dropped.
void StateMachine::RemoveStatesWithout(const std::vector<int>& names) {
  std::erase_if(states_,
                [&](const auto& state) { return std::find(names.begin(), names.end(), state->Name) == names.end(); });
}

// Shared pointers keep the states alive during their actions, since an action may clear the machine.
void StateMachine::ChangeState(int name) {
  const auto next = find(name);
  if (!next) return;
  if (const auto last = currentState_) {
    if (last->Name == name) return;
    last->OnExitStateAction();
  }
  const int previous = CurrentStateName();  // read again, since an exit action may have changed the state
  currentState_ = next;
  next->OnExitSpecificStateAction(previous);
  // Null if the action above cleared the machine; then nothing is entered.
  if (const auto entered = currentState_) entered->OnEnterStateAction();
}

void StateMachine::Update(float deltaTime) {
  if (const auto state = currentState_) state->OnUpdateStateAction(deltaTime);
}

void StateMachine::Clear() {
  currentState_.reset();
  states_.clear();
}

bool SimpleSwitch::turn(bool on) {
  // Setting the same value again calls nobody. IsOn changes before the call, so listeners already
  // read the new value.
  if (IsOn == on) return false;
  IsOn = on;
  OnStateChange(on);
  return true;
}

}  // namespace game
