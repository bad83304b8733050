// A step of loading that is spread over several frames, so that the screen keeps moving. It consists of a known number
// of small pieces.
#pragma once

#include "engine/app/routine.h"
#include "game/engine.h"

namespace game {

class PreloadBase {
 public:
  virtual ~PreloadBase() = default;
  int CurrentTime = 0;  // the current piece; LoopTime() when all are done

  virtual int LoopTime() const = 0;  // number of pieces
  virtual void Init() {}
  virtual void SingleFunction(int currentTime) = 0;  // does one piece
  virtual void OnFinish() {}

  Routine StartLoad();  // does all pieces: at least one each frame, and more while the frame has time left
};

}  // namespace game
