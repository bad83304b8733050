// A step of loading that is spread over frames, so that the screen keeps moving: a known number of small pieces of
// work.
#pragma once

#include "engine/app/routine.h"
#include "game/engine.h"

namespace game {

class PreloadBase {
 public:
  virtual ~PreloadBase() = default;
  int CurrentTime = 0;  // the piece at which it is; LoopTime() when all are done

  virtual int LoopTime() const = 0;  // how many pieces there are
  virtual void Init() {}
  virtual void SingleFunction(int currentTime) = 0;  // does one of them
  virtual void OnFinish() {}

  Routine StartLoad();  // does them all: at least one a frame, and more as long as the frame has time
};

}  // namespace game
