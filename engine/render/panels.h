// What the canvases show, ready to be drawn.
//
// Each thing is sketched once and again only after it has changed; while nothing has, all of it is left as it is.
// Things of different pictures alternate all over a panel, so those that don't overlap may change places: what is drawn
// alike then goes to the card in one piece. What lies behind an opaque sheet as large as the screen isn't drawn.
#pragma once

#include "engine/render/brush.h"
#include "engine/ui/showing.h"

namespace engine {

class Panels {
 public:
  bool refresh();  // whether anything looks different from before
  const Sketch& all() const { return all_; }

 private:
  struct Item {
    Sketch sketch;
    uint64_t at = 0;  // changes.last when it was made
    float alpha = 0;
    bool inArena = false;  // on a canvas that lies there
  };
  struct Scope {
    float alpha;
    uint64_t moved;  // when a mask around it did last
  };
  bool refresh(Item& item, const Showing::Item& shown);
  void gather();

  std::vector<Item> items_;
  size_t first_ = 0;  // those before it are hidden
  std::vector<Scope> scopes_;
  uint64_t order_ = 0, at_ = 0;
  bool moves_ = false;
  Sketch all_;
};

void sketch(const Showing::Item& item, const Brush::Place& place, Sketch& into);
bool liesInArena(const Canvas* canvas);  // or one that it is a part of

}  // namespace engine
