// What the canvases show, back to front, for the renderer and the touch test.
//
// The list is worked out again only after something came, went or changed its order. Pointers in it hold until then.
// Whether an item looks different than before tell its lastChange() and the lastMove() of its rectangle; while
// changes.last stands still, nothing does.
#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"

namespace engine {

struct Showing {
  struct Item {
    Component* component;
    Visual* visual;  // the same
    const Canvas* canvas;
    int scope;  // the innermost group or mask above it; −1: none
  };
  struct Scope {         // all that lies below an object with a group, a mask or both
    int outer;           // −1: none; else an earlier one
    const Group* group;  // may be none
    const Rect* mask;    // may be none
  };
  std::vector<Item> items;
  std::vector<Scope> scopes;

  float alpha(int scope) const;         // of all groups around it
  bool cuts(int scope, vec2 ui) const;  // whether a mask hides that point
};
const Showing& showing();

bool contains(const Rect& rect, vec2 ui);

}  // namespace engine
