// What a monster does, written as a coroutine: an Act runs up to a wait and continues in a later step of the battle.
//
//   Act Fight() override {
//     for (;;) {
//       co_await Follow(2);
//       if (isNear()) co_await Stomp();      acts are made of acts
//     }
//   }
//
// Routine (engine/app/routine.h) waits in application time, an Act in the time of its battle, however fast that runs.
// As there, a temporary beside co_await must not own memory: name it on the line before.
#pragma once

#include <coroutine>
#include <vector>

namespace game {

class [[nodiscard]] Act {  // trivially destructible: the stage that runs it owns its body
 public:
  struct promise_type;
  using Body = std::coroutine_handle<promise_type>;
  Body body;

  bool await_ready() const { return false; }
  void await_suspend(Body caller) const;
  void await_resume() const {}
};

class Stage {  // runs one act and those that it waits for
 public:
  Stage() = default;
  Stage(Stage&&) = delete;
  ~Stage() { clear(); }
  void begin(Act act);  // up to its first wait
  void step(float deltaTime);
  void clear();  // never call it from within its act
  bool done() const { return bodies_.empty(); }

 private:
  friend class Act;
  friend struct NextStep;
  friend struct Wait;
  std::vector<Act::Body> bodies_;  // the last one runs, each other waits for the next
  float deltaTime_ = 0;
  float left_ = 0;  // seconds until it continues; negative if it is late
  bool waits_ = false;
};

struct Act::promise_type {
  Stage* stage = nullptr;
  Act get_return_object() { return {Body::from_promise(*this)}; }
  std::suspend_always initial_suspend() const noexcept { return {}; }
  std::suspend_always final_suspend() const noexcept { return {}; }
  void return_void() const {}
  void unhandled_exception() const { throw; }
};

struct NextStep {  // float deltaTime = co_await NextStep();
  Stage* stage = nullptr;
  bool await_ready() const { return false; }
  void await_suspend(Act::Body caller) {
    stage = caller.promise().stage;
    stage->waits_ = true;
    stage->left_ = 0;
  }
  float await_resume() const {
    stage->left_ = 0;
    return stage->deltaTime_;
  }
};

// co_await Wait(0.1f); waits that many seconds. Ten in a row take one second, wherever the steps fall: each makes up
// for the delay of the one before.
struct Wait {
  explicit Wait(float time) : seconds(time) {}
  float seconds;
  bool await_ready() const { return false; }
  void await_suspend(Act::Body caller) const {
    Stage& stage = *caller.promise().stage;
    stage.left_ += seconds;
    stage.waits_ = true;
  }
  void await_resume() const {}
};

inline void Act::await_suspend(Body caller) const {
  body.promise().stage = caller.promise().stage;
  caller.promise().stage->bodies_.push_back(body);
}

inline void Stage::begin(Act act) {
  clear();
  act.body.promise().stage = this;
  bodies_.push_back(act.body);
  step(0);
}

inline void Stage::step(float deltaTime) {
  constexpr float tolerance = 1e-5f;
  deltaTime_ = deltaTime;
  left_ -= deltaTime;
  if (left_ > tolerance) return;
  waits_ = false;
  try {
    while (!waits_ && !bodies_.empty()) {
      const Act::Body playing = bodies_.back();
      playing.resume();
      if (!playing.done()) continue;
      bodies_.pop_back();
      playing.destroy();
    }
  } catch (...) {
    clear();
    throw;
  }
}

inline void Stage::clear() {
  left_ = 0;
  for (; !bodies_.empty(); bodies_.pop_back()) bodies_.back().destroy();
}

// Runs both at once. When the first one has ended, the second one is dropped.
inline Act Together(Act first, Act second) {
  Stage leading, other;
  leading.begin(first);
  other.begin(second);
  while (!leading.done()) {
    const float deltaTime = co_await NextStep();
    leading.step(deltaTime);
    other.step(deltaTime);
  }
}

inline Act For(float seconds, Act act) {
  co_await Together([](float time) -> Act { co_await Wait(time); }(seconds), act);
}

}  // namespace game
