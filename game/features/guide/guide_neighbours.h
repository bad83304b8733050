// Functions that the tutorial needs from subsystems beside it. Each owner fills in its functions with a constant in its
// own .cpp, before main():
//
//   AT_START(guideNeighbours().track = [](int group, int subId, std::string_view step) { … });
#pragma once

#include <functional>
#include <string_view>

#include "engine/base/at_start.h"
#include "game/engine.h"

namespace game {

struct GuideNeighbours {
  // Analytics. subId: the id of a step, or the number of steps in its group; step: "START", "SHOW", "HANGUP" …
  std::function<void(int group, int subId, std::string_view step)> track = [](int, int, std::string_view) {};
};

inline GuideNeighbours& guideNeighbours() {  // constants of other files fill it, so it must exist before them
  static GuideNeighbours only;
  return only;
}

}  // namespace game
