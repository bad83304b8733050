// How a text is painted: copies of it, back to front. All of one copy lies below all of the next, so that no letter's
// outline covers its neighbour.
#pragma once

#include <string_view>
#include <vector>

#include "engine/base/maths.h"

namespace engine {

struct TextLook {
  struct Copy {
    Colour top, bottom;  // of each line; in between it changes evenly
    vec2 at{0};          // from the text, in shares of its size
    float grow = 0;      // by how much each letter is wider, on every side, in shares of the size
    bool operator==(const Copy&) const = default;
  };
  std::vector<Copy> copies;  // the last one is the face, which the text's own colour tints; none: a plain face
  bool operator==(const TextLook&) const = default;
};

// "Banner": one of those in content/layout/looks.xml.
bool readValue(std::string_view name, TextLook& look);

}  // namespace engine
