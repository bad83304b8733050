// Timers with numbers: call a function at an interval, a number of times. For anything that repeats, the game uses a
// Routine instead (engine/app/routine.h).
//
// They count game time. A timer fires in the first update that begins after its interval has passed, and then restarts
// at 0. Exceptions from callbacks are ignored.
#pragma once

#include <functional>
#include <map>

#include "game/framework/scene_singleton.h"

namespace game {

class QuorvelTimer : public CMonoInstance<QuorvelTimer> {
 public:
  // Returns the timer's number, or −1 without a callback. The callback gets the number of the call: 1, 2, 3 … With
  // executeNow, it is called with 0 at once, and then from 2 on.
  int Execute(std::function<void(int)> callback, float interval, int count, bool executeNow = false,
              float timeScale = 1);
  void Cancel(int id);
  void SetTimeScale(int id, float scale);  // 0 stops the timer
  void Clear() { timersDict_.clear(); }

 protected:
  void frame(float delta) override;

 private:
  struct Timer {
    std::function<void(int)> OnTrigger;
    float interval, timeScale;
    int totalCount, count = 0;
    double time = 0;
    bool IntervalStep();  // at the end of an interval: begins the next one, and returns whether to call
  };
  void Trigger(int id, int count);

  std::map<int, Timer> timersDict_;
  int timerId_ = 0;
};

}  // namespace game
