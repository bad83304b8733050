// What the hero collects, and the arrows to pickups that lie out of view.
#pragma once

#include <map>
#include <vector>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

struct DropIndicator {  // an arrow near the edge of the screen, for a pickup that lies out of sight
  int id;               // stays the same while the pickup lies there
  vec2 at;
  float angle;  // counter-clockwise from +x, in degrees
};

class ItemManager {
 public:
  std::vector<int> WaitCollect;        // BattleItem rows that SItemCollect gives the hero next
  std::map<int, int> CollectedCounts;  // how many of each were collected

  std::vector<DropIndicator> Indicators;  // as of this frame
  float TopBarShare = 0;                  // share of the screen's height that the HUD covers; arrows stay clear of it
};

}  // namespace game
