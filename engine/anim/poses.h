// The step of the frame in which clips and skeletons move on.
//
// First all of them take their new pose, then what they have to tell is told, in order of time: whoever hears it may
// start other animations, and finds everything in place.
#pragma once

#include <functional>

#include "engine/base/thing.h"

namespace engine {

class Posing {
 public:
  virtual void pose() = 0;  // that of this frame

 protected:
  ~Posing() = default;
  void wake(const Thing& self);  // from now on every frame, until it sleeps or is destroyed
  void sleep();
};

void tellAfterPoses(float ago, std::function<void()> news);  // seconds before this frame's end

}  // namespace engine
