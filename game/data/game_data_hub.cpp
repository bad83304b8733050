#include "game/data/game_data_hub.h"

#include <algorithm>

#include "engine/app/frame.h"
#include "game/framework/services.h"

namespace game::GameDataHub {

static int pauseCount = 0;
static float timeScale = 1;

void SetPause(bool pause) {
  pauseCount = std::max(pauseCount + (pause ? 1 : -1), 0);
  now().scale = IsPaused() ? 0 : timeScale;
}
bool IsPaused() { return pauseCount > 0; }
void ResetPause() {
  pauseCount = 0;
  now().scale = timeScale;
}

void SetTimeScale(float value) {
  timeScale = value;
  if (!IsPaused()) now().scale = value;
}
float TimeScale() { return timeScale; }

AT_START(services().isPaused = IsPaused);

}  // namespace game::GameDataHub
