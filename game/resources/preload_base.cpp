/*
 * Does a step's pieces in order, waiting for the next frame once 1/60 s is spent.
 */
#include "game/resources/preload_base.h"

#include "engine/app/run.h"

namespace game {

Routine PreloadBase::StartLoad() {
  for (CurrentTime = 0; CurrentTime < LoopTime(); ++CurrentTime) {
    SingleFunction(CurrentTime);
    if (frameSpent() > 1 / 60.) co_await nextFrame();
  }
}

}  // namespace game
