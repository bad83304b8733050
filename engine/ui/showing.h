// The list of everything that canvases show, from back to front, for the renderer and for touches.
//
// The list is rebuilt only after something was added, removed or reordered. Its pointers are valid until then. To find
// out whether an item looks different, compare its lastChange() and its rectangle's lastMove(). While changes.last is
// the same, nothing has changed.
#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"

namespace engine {

struct Showing {
  struct Item {
    Component* component;
    Visual* visual;  // the component, as a Visual
    const Canvas* canvas;
    int scope;  // the innermost group or mask above it; −1: none
  };
  struct Scope {         // an object with a group, a mask or both, for everything below it
    int outer;           // an earlier scope; −1: none
    const Group* group;  // may be nullptr
    const Rect* mask;    // may be nullptr
  };
  std::vector<Item> items;
  std::vector<Scope> scopes;

  float alpha(int scope) const;         // product of all groups around it
  bool cuts(int scope, vec2 ui) const;  // whether a mask hides this point
};
const Showing& showing();

bool contains(const Rect& rect, vec2 ui);

}  // namespace engine
