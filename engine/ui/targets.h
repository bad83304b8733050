// What can be pressed by somebody who has no finger on the screen: where keys and gamepads go from button to button.
//
// A target is what a touch would reach now: nothing that lies below something else, or that a filter keeps from it. The
// next rows of a list count as well, though they can't be seen yet: to be pressed they have to be shown first.
#pragma once

#include "engine/ui/pointer.h"

namespace engine {

class Input;

struct Target {
  Ref<Component> what;        // it hears the press
  vec4 area{0};               // to be marked, in the world of the UI: left, bottom, right and top
  std::optional<vec2> touch;  // where a finger would get it, in pixels; none: beyond the edge of its list
};

std::vector<Target> targets();                    // the topmost last
std::optional<Target> targetOf(Component& what);  // none while it can't be reached
void bring(const Target& target);                 // moves its list, if it lies in one, until all of it can be seen
Input* typing();                                  // which field gets what is typed; may be none

// The next one that way, a unit vector along an axis. None when there isn't any.
const Target* nextTarget(const std::vector<Target>& all, const Target& from, vec2 way);

}  // namespace engine
