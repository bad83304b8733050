// Coroutines, for things that take time: a Routine runs until it waits, and continues in a later frame.
//
//   Routine PausePanel::leave() {
//     co_await realSeconds(0.2f);
//     close();
//   }
//
// Write them as member functions or free functions with parameters by value; a lambda with captures loses them at the
// first wait. g++ 12 destroys some temporaries of a co_await expression twice: give anything that owns memory a name on
// the line before.
#pragma once

#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <exception>
#include <type_traits>
#include <utility>

#include "engine/base/assets.h"
#include "engine/base/thing.h"

namespace engine {

class Routine {  // the return type of a routine; owns the coroutine until it is started
 public:
  struct promise_type;
  explicit Routine(std::coroutine_handle<promise_type> made) : body(made) {}
  Routine(Routine&& other) noexcept : body(std::exchange(other.body, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(body, other.body);
    return *this;
  }
  ~Routine() {
    if (body) body.destroy();
  }

  std::coroutine_handle<promise_type> body;
};

class Run {  // the name of a started routine; can be kept for ever
 public:
  Run() = default;
  void stop();  // at once; a routine that is running ends at its next wait
  bool running() const;

 private:
  friend Run startFor(Ref<Thing>, Routine);
  explicit Run(uint64_t number) : number_(number) {}
  uint64_t number_ = 0;
};

// Runs it up to its first wait, inside this call. The application owns it; see also Component::start.
Run start(Routine routine);

struct Wait {
  enum class For { Frame, EndOfFrame, Time, RealTime, Test };
  For what = For::Frame;
  uint64_t frame = 0;  // earliest frame
  double time = 0;
  bool (*test)(const void*) = nullptr;
  const void* outside = nullptr;         // a test inside the coroutine …
  alignas(8) std::byte inside[40] = {};  // … or a copy of a small one

  bool holds() const { return test(outside ? outside : inside); }
  bool await_ready() const { return what == For::Test && holds(); }
  void await_suspend(std::coroutine_handle<> body) const;
  void await_resume() const {}
};

Wait nextFrame();
Wait frames(int n);
Wait endOfFrame();         // of the next frame if called in that step
Wait seconds(float game);  // 0 ends in the next frame, even while the game is paused
Wait realSeconds(float real);

// Tested at once, then once a frame.
template <class F>
Wait until(F&& test) {
  using Test = std::remove_cvref_t<F>;
  Wait wait;
  wait.what = Wait::For::Test;
  wait.test = [](const void* it) { return bool((*static_cast<const Test*>(it))()); };
  if constexpr (std::is_lvalue_reference_v<F>) {
    wait.outside = &test;
  } else {
    static_assert(std::is_trivially_copyable_v<Test>, "give a test that owns memory a name on the line before");
    static_assert(sizeof(Test) <= sizeof(wait.inside));
    std::memcpy(wait.inside, static_cast<const void*>(&test), sizeof(Test));
  }
  return wait;
}

inline Wait done(Run other) {
  return until([other] { return !other.running(); });
}

// Keep the Loading in a variable: the wait refers to it until the asset is loaded.
template <class T>
Wait done(const Loading<T>& asset) {
  return until([&asset] { return asset.done(); });
}
template <class T>
Wait done(Loading<T>&& asset) = delete;

// For components: a routine that ends with its owner.
Run startFor(Ref<Thing> owner, Routine routine);
void stopRoutinesOf(Slot owner);
void stopAllRoutines();  // at the end of a run

struct Routine::promise_type {
  uint64_t number = 0;
  std::exception_ptr* failure = nullptr;  // set to receive the exception that ended the routine; else it is logged
  Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
  std::suspend_always initial_suspend() const noexcept { return {}; }
  std::suspend_always final_suspend() const noexcept { return {}; }
  void return_void() const {}
  void unhandled_exception() const;
};

}  // namespace engine
