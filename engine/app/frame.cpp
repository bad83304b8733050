/*
 * Runs the steps of a game frame and keeps what belongs to them: the clock, the work of each step
 * and the functions hung at the three phases. gameFrame() advances the clock first, then calls the
 * work step by step, each call under guarded(). The lock covers the posted jobs alone; all else
 * expects one thread.
 */
#include "engine/app/frame.h"

#include <algorithm>
#include <array>
#include <mutex>
#include <vector>

#include "engine/base/guard.h"
#include "engine/base/log.h"

namespace engine {

namespace {

constexpr float Length = 1 / 60.f;

struct Frame {
  Clock clock;
  Step step = Step::Clock;
  std::array<std::vector<void (*)(float)>, size_t(Step::Count)> work;
  std::array<std::vector<Delegate<float>>, 3> hung;
};
Frame& frame() {  // used before main(), so it is created on first use
  static Frame only;
  return only;
}

std::mutex jobsLock;
std::vector<std::function<void()>> jobs;

void tick() {
  Clock& clock = frame().clock;
  ++clock.frame;
  clock.realDt = Length;
  clock.dt = clock.scale * Length;
  clock.time += clock.scale / 60.0;
  // Computed from the frame number, so no rounding errors add up: frame 90 is at 1.5 s.
  clock.realTime = double(clock.frame) / 60.0;
}

void runJobs(float) {
  std::vector<std::function<void()>> due;
  {
    // The jobs run after the lock is released, so a job may itself call post(); the new one waits
    // for the next frame.
    const std::lock_guard guard(jobsLock);
    due.swap(jobs);
  }
  for (auto& job : due) guarded(job);
  deliverLog();
}

template <Phase Which>
void runHung(float dt) {
  const auto calls = frame().hung[size_t(Which)];  // a copy: functions that are hung meanwhile run in the next frame
  for (const Delegate<float>& call : calls) guarded([&] { call(dt); });
}

AT_START(fill(Step::Outside, runJobs) && fill(Step::Update, runHung<Phase::Update>) &&
         fill(Step::LateHubs, runHung<Phase::Late>) && fill(Step::End, runHung<Phase::End>));

}  // namespace

Clock& now() { return frame().clock; }
Step currentStep() { return frame().step; }

void hang(Phase phase, Delegate<float> call) { frame().hung[size_t(phase)].push_back(std::move(call)); }

// Removes one entry, so a function hung twice stays hung once. If its phase is running, runHung()
// goes through a copy and may still call it in this frame.
void unhang(Phase phase, const Delegate<float>& call) {
  auto& calls = frame().hung[size_t(phase)];
  const auto found = std::find(calls.begin(), calls.end(), call);
  if (found != calls.end()) calls.erase(found);
}

void post(std::function<void()> job) {
  const std::lock_guard guard(jobsLock);
  jobs.push_back(std::move(job));
}

// Don't add to a step while it runs: gameFrame() is iterating over the same vector.
bool fill(Step step, void (*work)(float)) {
  frame().work[size_t(step)].push_back(work);
  return true;
}

void gameFrame() {
  Frame& all = frame();
  tick();
  for (size_t step = 0; step < all.work.size(); ++step) {
    all.step = Step(step);
    for (auto* work : all.work[step]) guarded([&] { work(all.clock.dt); });
  }
}

void unhangAll() {
  for (auto& calls : frame().hung) calls.clear();
  std::vector<std::function<void()>> dropped;  // outlives the lock, since a job's destructor may call post()
  const std::lock_guard guard(jobsLock);
  dropped.swap(jobs);
}

}  // namespace engine
