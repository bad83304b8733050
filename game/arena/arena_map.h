// The ground under a battle: a tile without end that scrolls below the hero, what lies about on it, the strips that
// close it, and what stands on it.
#pragma once

#include "engine/render/renderer.h"
#include "game/arena/sheets.h"

namespace game {

class Battle;
struct BlockRow;

class ArenaMap {
 public:
  ArenaMap(const Battle& battle, Object& parent);
  void Step();
  void draw(vec2 middle, vec2 half);  // what lies about

 private:
  struct Strip {
    MeshRenderer* mesh = nullptr;
    vec2 at{0};    // from the hero's first place; where it has no end it goes with him
    vec2 ends{0};  // 1 for the axes on which it has none
    vec2 tile{1};  // of its picture
    vec2 repeats{1};
  };
  void add(int resourceId, const char* name, float height, vec2 size, const Strip& strip);
  void showBlocks();

  const Battle& battle_;
  Object& parent_;
  std::vector<Strip> strips_;
  struct Block {
    Object* object;
    const BlockRow* row;
  };
  std::vector<Block> blocks_;
  Sheets things_{"cell"};
  std::vector<Instance> lying_;
};

}  // namespace game
