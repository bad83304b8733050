// Nothing uses these yet: what comes again and again is a Routine (engine/app/routine.h).
//
// Timers with numbers: call this every so many seconds, so many times.
//
// They count game time. A timer fires in the first tick that begins with its interval reached, and begins again at 0.
// What a callback throws is swallowed.
#pragma once

#include <functional>
#include <map>

#include "game/framework/scene_singleton.h"

namespace game {

class QuorvelTimer : public CMonoInstance<QuorvelTimer> {
 public:
  // Answers the timer's number, −1 without a callback. The callback gets the count of the call: 1, 2, 3 …; with
  // executeNow it is called with 0 at once, and then from 2 on.
  int Execute(std::function<void(int)> callback, float interval, int count, bool executeNow = false,
              float timeScale = 1);
  void Cancel(int id);
  void SetTimeScale(int id, float scale);  // 0 stops its clock
  void Clear() { mTimersDict.clear(); }

 protected:
  void frame(float delta) override;

 private:
  struct Timer {
    std::function<void(int)> OnTrigger;
    float mInterval, mTimeScale;
    int mTotlaCount, mCount = 0;
    double mTime = 0;
  };
  void Trigger(int id, int count);

  std::map<int, Timer> mTimersDict;
  int mTimerId = 0;
};

}  // namespace game
