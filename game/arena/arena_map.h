// The ground of a battle: an endless tile that scrolls below the hero, the things that lie on it, the strips that close
// it, and its obstacles.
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
  void Draw(vec2 middle, vec2 half);  // the things that lie on it

 private:
  struct Strip {
    MeshRenderer* mesh = nullptr;
    vec2 at{0};    // from the hero's start; on endless axes it follows the hero
    vec2 ends{0};  // 1 for endless axes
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
