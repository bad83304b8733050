#include "game/spare/quorvel_timer.h"

namespace game {

int QuorvelTimer::Execute(std::function<void(int)> callback, float interval, int count, bool executeNow,
                          float timeScale) {
  if (!callback) return -1;
  const int id = ++mTimerId;
  mTimersDict.emplace(id, Timer{std::move(callback), interval, timeScale, count});
  if (executeNow) {
    Trigger(id, 0);
    if (const auto timer = mTimersDict.find(id); timer != mTimersDict.end()) ++timer->second.mCount;
  }
  return id;
}

void QuorvelTimer::Cancel(int id) { mTimersDict.erase(id); }

void QuorvelTimer::SetTimeScale(int id, float scale) {
  if (const auto timer = mTimersDict.find(id); timer != mTimersDict.end()) timer->second.mTimeScale = scale;
}

// Callbacks may create and cancel timers, so each timer is looked up by its number.
void QuorvelTimer::frame(float delta) {
  const int last = mTimerId;  // new timers begin with the next update
  for (auto at = mTimersDict.begin(); at != mTimersDict.end() && at->first <= last;) {
    const int id = at->first;
    Timer& timer = at->second;
    const bool due = timer.mTime >= timer.mInterval;
    if (due) timer.mTime = 0;
    timer.mTime += timer.mTimeScale * delta;
    if (due && ++timer.mCount <= timer.mTotlaCount) Trigger(id, timer.mCount);
    at = mTimersDict.upper_bound(id);
  }
}

void QuorvelTimer::Trigger(int id, int count) {
  const auto call = mTimersDict.at(id).OnTrigger;  // a copy, since the callback may cancel its timer
  try {
    call(count);
  } catch (...) {
  }
  const auto timer = mTimersDict.find(id);
  if (timer != mTimersDict.end() && timer->second.mCount >= timer->second.mTotlaCount) mTimersDict.erase(timer);
}

}  // namespace game
