// What a monster does, written from top to bottom: an Act runs up to a wait and goes on in a later step of the battle.
//
//   Act Fight() override {
//     for (;;) {
//       co_await Follow(2);
//       if (isNear()) co_await Stomp();      acts are made of acts
//     }
//   }
//
// Routine (engine/app/routine.h) waits in the application's time; this one in that of its battle, however fast it runs.
#pragma once

#include <coroutine>
#include <exception>
#include <vector>

namespace game {

class Act {  // trivially destroyed: its body belongs to the stage that it plays on
 public:
  struct promise_type;
  using Body = std::coroutine_handle<promise_type>;
  Body body;

  bool await_ready() const { return false; }
  void await_suspend(Body caller) const;
  void await_resume() const {}
};

class Stage {  // plays one act and those that it waits for
 public:
  ~Stage() { clear(); }
  void begin(Act act);
  void step(float deltaTime);
  void clear();

 private:
  friend class Act;
  friend struct NextStep;
  std::vector<Act::Body> bodies_;  // the last one plays, all others wait for the next
  float deltaTime_ = 0;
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
  }
  float await_resume() const { return stage->deltaTime_; }
};

inline void Act::await_suspend(Body caller) const {
  body.promise().stage = caller.promise().stage;
  caller.promise().stage->bodies_.push_back(body);
}

inline void Stage::begin(Act act) {
  clear();
  act.body.promise().stage = this;
  bodies_.push_back(act.body);
}

inline void Stage::step(float deltaTime) {
  deltaTime_ = deltaTime;
  waits_ = false;
  while (!waits_ && !bodies_.empty()) {
    const Act::Body playing = bodies_.back();
    playing.resume();
    if (!playing.done()) continue;
    bodies_.pop_back();
    playing.destroy();
  }
}

inline void Stage::clear() {
  for (; !bodies_.empty(); bodies_.pop_back()) bodies_.back().destroy();
}

}  // namespace game
