// What the tutorial asks of subsystems beside it. Each owner fills in its functions with a constant of its own .cpp,
// before main():
//
//   AT_START(guideNeighbours().track = [](int group, int subId, std::string_view step) { … });
#pragma once

#include <functional>
#include <string_view>

#include "engine/base/at_start.h"
#include "game/engine.h"

namespace game {

struct GuideNeighbours {
  // Analytics. subId: a step's id, or how many steps of its group there were; step: "START", "SHOW", "HANGUP" …
  std::function<void(int group, int subId, std::string_view step)> track = [](int, int, std::string_view) {};
};

inline GuideNeighbours& guideNeighbours() {  // constants of other files fill it, so it has to exist before them
  static GuideNeighbours only;
  return only;
}

}  // namespace game
