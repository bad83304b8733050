// Bullets and pickups as they are seen, straight from the battle's worlds.
#pragma once

#include "game/battle/core/battle.h"
#include "game/battle/view/sheets.h"

namespace game {

class Shots {
 public:
  explicit Shots(Battle& battle) : battle_(battle) {}
  void draw(vec2 middle, vec2 half);

 private:
  Battle& battle_;
  Sheets sheets_{"sheet"};
  std::vector<Instance> seen_;
};

class Pickups {
 public:
  explicit Pickups(Battle& battle);
  void draw(vec2 middle, vec2 half);

 private:
  struct Kind {
    float sheet, frame, scale;
  };
  const Kind& kindOf(int itemId);

  Battle& battle_;
  Sheets sheets_{"cell"};
  std::vector<int> meshes_;  // Resources ids, by mesh_index
  std::unordered_map<int, Kind> kinds_;
  std::vector<Instance> seen_;
};

}  // namespace game
