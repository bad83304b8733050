#include "game/spare/quorvel_timer.h"

namespace game {

int QuorvelTimer::Execute(std::function<void(int)> callback, float interval, int count, bool executeNow,
                          float timeScale) {
  if (!callback) return -1;
  const int id = ++timerId_;
  timersDict_.emplace(id, Timer{std::move(callback), interval, timeScale, count});
  if (executeNow) {
    Trigger(id, 0);
    if (const auto timer = timersDict_.find(id); timer != timersDict_.end()) ++timer->second.count;
  }
  return id;
}

void QuorvelTimer::Cancel(int id) { timersDict_.erase(id); }

void QuorvelTimer::SetTimeScale(int id, float scale) {
  if (const auto timer = timersDict_.find(id); timer != timersDict_.end()) timer->second.timeScale = scale;
}

bool QuorvelTimer::Timer::IntervalStep() {
  if (time < interval) return false;
  time = 0;
  return ++count <= totalCount;
}

// Callbacks may create and cancel timers, so each timer is looked up by its number.
void QuorvelTimer::frame(float delta) {
  const int last = timerId_;  // new timers begin with the next update
  for (auto at = timersDict_.begin(); at != timersDict_.end() && at->first <= last;) {
    const int id = at->first;
    Timer& timer = at->second;
    const bool due = timer.IntervalStep();
    timer.time += timer.timeScale * delta;
    if (due) Trigger(id, timer.count);
    at = timersDict_.upper_bound(id);
  }
}

void QuorvelTimer::Trigger(int id, int count) {
  const auto call = timersDict_.at(id).OnTrigger;  // a copy, since the callback may cancel its timer
  try {
    call(count);
  } catch (...) {
  }
  const auto timer = timersDict_.find(id);
  if (timer != timersDict_.end() && timer->second.count >= timer->second.totalCount) timersDict_.erase(timer);
}

}  // namespace game
