// States as objects that can also receive events. The game's monsters use StateMachine instead (state_machine.h).
#pragma once

#include <any>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "game/framework/class_name.h"
#include "game/framework/glog.h"

namespace game {

// One state, known by its name. T is a map key, so it needs an order, and T() stands for "no
// state" in Enter and Exit.
template <class T>
class IState {
 public:
  virtual ~IState() = default;
  virtual T GetName() const = 0;
  virtual void Init() {}
  virtual void DeInit() {}
  virtual void Enter(const T& /*last*/) {}
  virtual void Exit(const T& /*next*/) {}
  virtual void OnUpdate(float) {}
  virtual void Push(int /*eventId*/, const std::any&) {}
};

// Holds states by name, with at most one current. Init and DeInit concern a state's registration,
// Enter and Exit its time as the current one; only the current state gets updates and events.
template <class T>
class StateController {
 public:
  using StatePtr = std::shared_ptr<IState<T>>;
  virtual ~StateController() = default;

  bool AllowEnterSameState = true;

  // Calls Init on all registered states, in addition to the call in RegisterState.
  void Init() {
    for (const auto& [name, state] : states_) state->Init();
  }
  void DeInit() {
    // The current state is cleared before its Exit, so GetCurrentState is already null during that
    // call.
    if (const StatePtr last = std::exchange(currentState_, nullptr)) last->Exit(T());
    for (const auto& [name, state] : states_) state->DeInit();
    states_.clear();
  }
  bool RegisterState(StatePtr state) {
    state->Init();
    // try_emplace keeps the first state of a name; a second one is reported and left out.
    if (states_.try_emplace(state->GetName(), state).second) return true;
    reportDouble(state->GetName());
    return false;
  }
  void UnRegisterState(const T& name) {
    const auto found = states_.find(name);
    if (found == states_.end())
      return GLog::Log("{0}.UnRegisterState[{1}] is dont in dic.", className(typeid(*this)), name);
    found->second->DeInit();
    states_.erase(found);
  }
  void UnRegisterState(const IState<T>& state) { UnRegisterState(state.GetName()); }
  IState<T>* GetCurrentState() const { return currentState_.get(); }

  void ActiveState(const T& name) {
    const auto found = states_.find(name);
    if (found == states_.end()) return GLog::LogError("StateController Error :NextStateNotFound :{0}", name);
    const StatePtr next = found->second, last = currentState_;
    if (next == last && !AllowEnterSameState) return;
    // From "idle" to "run", this calls idle's Exit("run"), then run's Enter("idle"). The current
    // state changes after both, so GetCurrentState still gives the last one meanwhile. Entering
    // the same state again, if allowed, runs both calls too.
    if (last) last->Exit(name);
    next->Enter(last ? last->GetName() : T());
    currentState_ = next;
  }
  void OnUpdate(float deltaTime) {
    // The copy keeps the state alive if its own callback switches states or calls DeInit on the
    // controller.
    if (const StatePtr state = currentState_) state->OnUpdate(deltaTime);
  }
  void Push(int id, const std::any& args) {
    if (const StatePtr state = currentState_) state->Push(id, args);
  }

 protected:
  void reportDouble(const T& name) const {
    // The class has virtual functions, so typeid names the derived controller.
    GLog::LogError("{0}.RegisterState state:{1} is already have", className(typeid(*this)), name);
  }
  std::map<T, StatePtr> states_;

 private:
  StatePtr currentState_;
};

// A state made of functions; empty ones are skipped.
class SimpleState : public IState<std::string> {
 public:
  explicit SimpleState(std::string name) : StateName(std::move(name)) {}

  // Must not change while registered: the controller keeps the state under the name it had then.
  std::string StateName;
  float Timer = 0;  // time since it was entered
  std::function<void(const std::string&)> OnEnterAction, OnExitAction;
  std::function<void()> OnInitAction, OnDeInitAction;
  std::function<void(float)> OnUpdateAction;
  std::function<void(int, const std::any&)> OnPushEventAction;

  std::string GetName() const override { return StateName; }
  void Init() override { run(OnInitAction); }
  void DeInit() override { run(OnDeInitAction); }
  void Enter(const std::string& last) override {
    Timer = 0;
    run(OnEnterAction, last);
  }
  void Exit(const std::string& next) override { run(OnExitAction, next); }
  void OnUpdate(float deltaTime) override {
    // Advanced before the action, which therefore sees the current step included: 0.1 in a first
    // update of 0.1.
    Timer += deltaTime;
    run(OnUpdateAction, deltaTime);
  }
  void Push(int id, const std::any& args) override { run(OnPushEventAction, id, args); }

 private:
  template <class F, class... A>
  static void run(const F& action, const A&... args) {
    // Calling an empty std::function would throw.
    if (action) action(args...);
  }
};

class SimpleStateController : public StateController<std::string> {
 public:
  // Returns a state to fill with functions. For a name already in use, it reports this and returns
  // the existing state, or null if that isn't a SimpleState.
  std::shared_ptr<SimpleState> CreateState(const std::string& name) {
    const auto found = states_.find(name);
    if (found != states_.end()) {
      reportDouble(name);
      return std::dynamic_pointer_cast<SimpleState>(found->second);
    }
    auto state = std::make_shared<SimpleState>(name);
    // Init runs here, while OnInitAction is still empty; one set afterwards is called by the
    // controller's Init.
    RegisterState(state);
    return state;
  }
};

}  // namespace game
