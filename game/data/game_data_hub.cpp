/*
 * Sets the scale of game time: 0 while at least one pause is counted, else the speed last set. The
 * two are kept apart, so a speed set during a pause takes effect after it.
 */
#include "game/data/game_data_hub.h"

#include <algorithm>

#include "engine/app/frame.h"
#include "game/framework/services.h"

namespace game::GameDataHub {

static int pauseCount = 0;
static float timeScale = 1;

static void follow() { now().scale = IsPaused() ? 0 : timeScale; }

void SetPause(bool pause) {
  // A release with no pause held leaves the count at 0.
  pauseCount = std::max(pauseCount + (pause ? 1 : -1), 0);
  follow();
}
bool IsPaused() { return pauseCount > 0; }
void ResetPause() {
  pauseCount = 0;
  follow();
}

void SetTimeScale(float value) {
  timeScale = value;
  follow();
}
float TimeScale() { return timeScale; }

AT_START(services().isPaused = IsPaused);

}  // namespace game::GameDataHub
