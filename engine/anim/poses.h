// The step of the frame in which clips and skeletons advance.
//
// First, all of them take their new pose. Then their events are delivered in order of time. A receiver may start other
// animations, and finds everything in its new place.
#pragma once

#include <functional>

#include "engine/base/thing.h"

namespace engine {

class Posing {
 public:
  virtual void pose() = 0;  // takes the pose of this frame

 protected:
  ~Posing() = default;
  void wake(const Thing& self);  // calls pose() every frame until sleep() or destruction
  void sleep();
};

void tellAfterPoses(float ago, std::function<void()> news);  // ago: seconds before the end of this frame

}  // namespace engine
