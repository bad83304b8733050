// Running routines are in one list, ordered by number. Numbers only increase, so find() is a binary search.
//
// A coroutine can be destroyed only while it is suspended. A routine that is stopped from inside its own call is
// marked, and destroyed when that call returns. Entries are removed between passes, so indices stay valid during a
// pass.
#include "engine/app/routine.h"

#include <algorithm>
#include <vector>

#include "engine/app/frame.h"
#include "engine/base/guard.h"

namespace engine {

namespace {

constexpr double Tolerance = 1e-5;  // seconds; makes t seconds always take 60 t frames, rounded up

struct Entry {
  uint64_t number;
  std::coroutine_handle<Routine::promise_type> body;  // none: ended
  Slot owner;
  Wait wait;
  bool active = false, stopped = false;
};
std::vector<Entry> entries;
uint64_t lastNumber = 0;
int passes = 0;

Entry* find(uint64_t number) {
  const auto at = std::lower_bound(entries.begin(), entries.end(), number,
                                   [](const Entry& entry, uint64_t value) { return entry.number < value; });
  return at != entries.end() && at->number == number && at->body ? &*at : nullptr;
}

void end(Entry& entry) {
  const auto body = std::exchange(entry.body, nullptr);
  body.destroy();  // may start and stop routines, which moves entries: don't use `entry` after this
}

void stop(Entry& entry) {
  if (entry.active) {
    entry.stopped = true;
  } else {
    end(entry);
  }
}

void resume(uint64_t number) {
  Entry& before = *find(number);
  before.active = true;
  before.body.resume();
  Entry& after = *find(number);  // not `before`: the list may have grown meanwhile
  after.active = false;
  if (after.stopped || after.body.done()) end(after);
}

bool due(const Wait& wait) {
  if (now().frame < wait.frame) return false;
  switch (wait.what) {
    case Wait::For::Time:
      return now().time >= wait.time - Tolerance;
    case Wait::For::RealTime:
      return now().realTime >= wait.time - Tolerance;
    case Wait::For::Test:
      return wait.holds();
    default:
      return true;
  }
}

template <bool EndOfFrame>
void pass(float) {
  ++passes;
  for (size_t i = 0; i < entries.size(); ++i) {
    const Entry& entry = entries[i];
    if (!entry.body || entry.active || (entry.wait.what == Wait::For::EndOfFrame) != EndOfFrame) continue;
    const uint64_t number = entry.number;
    bool ready = false;
    if (!guarded([&] { ready = due(entry.wait); })) {  // an exception in a test ends its routine
      if (Entry* failed = find(number)) stop(*failed);
    } else if (ready && find(number)) {
      resume(number);
    }
  }
  if (--passes == 0) std::erase_if(entries, [](const Entry& entry) { return !entry.body; });
}

AT_START(fill(Step::Routines, pass<false>) && fill(Step::EndOfFrame, pass<true>));

}  // namespace

void Routine::promise_type::unhandled_exception() const {
  if (failure) {
    *failure = std::current_exception();
  } else {
    logException();
  }
}

void Wait::await_suspend(std::coroutine_handle<> body) const {
  const auto& promise = std::coroutine_handle<Routine::promise_type>::from_address(body.address()).promise();
  Wait& wait = find(promise.number)->wait;
  wait = *this;
  if (what != For::EndOfFrame) wait.frame = std::max(frame, now().frame + 1);
}

Run startFor(Ref<Thing> owner, Routine routine) {
  const uint64_t number = ++lastNumber;
  routine.body.promise().number = number;
  entries.push_back({number, std::exchange(routine.body, nullptr), owner.slot(), {}});
  resume(number);
  return Run(number);
}

Run start(Routine routine) { return startFor({}, std::move(routine)); }

void Run::stop() {
  if (Entry* entry = find(number_)) engine::stop(*entry);
}

bool Run::running() const {
  const Entry* entry = find(number_);
  return entry && !entry->stopped;
}

void stopRoutinesOf(Slot owner) {
  for (size_t i = 0; i < entries.size(); ++i) {
    if (entries[i].body && entries[i].owner == owner) stop(entries[i]);
  }
}

void stopAllRoutines() {
  for (size_t i = 0; i < entries.size(); ++i) {
    if (entries[i].body) stop(entries[i]);
  }
  entries.clear();
}

Wait nextFrame() { return {}; }

Wait frames(int n) {
  Wait wait;
  wait.frame = now().frame + uint64_t(std::max(n, 1));
  return wait;
}

Wait endOfFrame() {
  Wait wait;
  wait.what = Wait::For::EndOfFrame;
  wait.frame = now().frame + (currentStep() >= Step::EndOfFrame ? 1 : 0);
  return wait;
}

Wait seconds(float game) {
  Wait wait;
  wait.what = Wait::For::Time;
  wait.time = now().time + game;
  return wait;
}

Wait realSeconds(float real) {
  Wait wait;
  wait.what = Wait::For::RealTime;
  wait.time = now().realTime + real;
  return wait;
}

}  // namespace engine
