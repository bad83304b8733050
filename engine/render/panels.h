// Everything that the canvases show, ready to be drawn.
//
// Each thing is sketched once, and again only after a change. Panels alternate between pictures, so things that don't
// overlap may swap places: everything with the same texture and material is then drawn in one go. Things behind an
// opaque image of the screen's size aren't drawn.
#pragma once

#include "engine/render/brush.h"
#include "engine/ui/showing.h"

namespace engine {

class Panels {
 public:
  bool refresh();  // returns whether anything looks different
  const Sketch& all() const { return all_; }

  // What belongs beside the screen, for the margins of a window.
  struct Beside {
    std::string_view picture;  // valid until something changes
    vec4 veil{0};              // a premultiplied colour over it: what dims the whole screen dims the margins, too
  };
  Beside beside() const;

 private:
  struct Item {
    Sketch sketch;
    uint64_t at = 0;  // value of changes.last when it was sketched
    float alpha = 0;
    bool inArena = false;                          // on a canvas in the arena
    const Watched<std::string>* around = nullptr;  // of an image
  };
  struct Scope {
    float alpha;
    uint64_t moved;  // last move of a mask around it
  };
  bool refresh(Item& item, const Showing::Item& shown);
  void gather();

  std::vector<Item> items_;
  size_t first_ = 0;  // the items before it are hidden
  std::vector<Scope> scopes_;
  uint64_t order_ = 0, at_ = 0;
  bool moves_ = false;
  Sketch all_;
};

void sketch(const Showing::Item& item, const Brush::Place& place, Sketch& into);
bool liesInArena(const Canvas* canvas);  // whether it, or a canvas that it is part of, is in the arena

}  // namespace engine
