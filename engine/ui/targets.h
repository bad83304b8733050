// Buttons for players without a pointer: keys and gamepads go from one target to the next.
//
// A target is a component that a touch would reach now, so nothing that is covered or that a filter blocks. The next
// rows of a list count as well, though they are still hidden: scroll to them before you press them.
#pragma once

#include "engine/ui/pointer.h"

namespace engine {

class Input;

struct Target {
  Ref<Component> what;        // receives the press
  vec4 area{0};               // the area to mark, in UI coordinates: left, bottom, right and top
  std::optional<vec2> touch;  // pixel that a finger would touch; none: hidden beyond the edge of its list
};

std::vector<Target> targets();                    // the topmost is last
std::optional<Target> targetOf(Component& what);  // none if it can't be reached
void bring(const Target& target);                 // if it is in a list, scrolls until all of it is visible
vec4 visibleArea(const Target& target);           // without what is beyond the edges of its list, or covered there
Input* typing();                                  // the field that receives typed text; may be nullptr

// The next target in that direction, a unit vector along an axis. nullptr if there is none.
const Target* nextTarget(const std::vector<Target>& all, const Target& from, vec2 way);

}  // namespace engine
