// What the hero collects, and the way to what he should.
#pragma once

#include <map>
#include <vector>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

struct DropIndicator {  // an arrow near the edge of the screen, for a pickup that lies out of sight
  int id;               // the same as long as it lies there
  vec2 at;
  float angle;  // counter-clockwise from +x, in degrees
};

class ItemManager {
 public:
  std::vector<int> WaitCollect;        // BattleItem rows that he gets with the pickups' next step
  std::map<int, int> CollectedCounts;  // how many of each he has had

  std::vector<DropIndicator> Indicators;  // as of this frame
  float TopBarShare = 0;                  // of the screen's height: arrows stay clear of what the HUD shows there
};

}  // namespace game
