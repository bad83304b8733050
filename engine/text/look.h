// How a text is painted: copies of it, back to front. Each copy is drawn completely before the next, so that no
// letter's outline covers its neighbour.
#pragma once

#include <string_view>
#include <vector>

#include "engine/base/maths.h"

namespace engine {

struct TextLook {
  struct Copy {
    Colour top, bottom;  // of each line, with a gradient in between
    vec2 at{0};          // offset, as a fraction of the text size
    float grow = 0;      // how much each letter grows on every side, as a fraction of the size
    bool operator==(const Copy&) const = default;
  };
  std::vector<Copy> copies;  // the last one is the face, tinted by the text's colour; empty: only a face
  bool operator==(const TextLook&) const = default;
};

// "Banner": a look in content/layout/looks.xml.
bool readValue(std::string_view name, TextLook& look);

}  // namespace engine
