// Rich text: "<color=#96FF08>3 left</color>, take <q=exp>".
//
// Colours are "#RRGGBB", "#RRGGBBAA" or a name, and can be nested. <q=…> puts a picture into the line: "atlas/sprite",
// or a sprite of the atlas "text". Unknown tags, tags without a partner and missing pictures are shown as plain text.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/ui/atlas.h"

namespace engine {

struct Marked {
  struct Tint {  // from this position up to the next one
    size_t from;
    std::optional<Colour> colour;  // none: the colour of the whole text
  };
  struct Inlay {
    size_t at;
    Picture picture;
  };
  std::u16string text;  // each picture takes one position
  std::vector<Tint> tints;
  std::vector<Inlay> pictures;
};

Marked readMarkup(std::string_view text);
std::u16string decode(std::string_view utf8);  // invalid bytes become U+FFFD

}  // namespace engine
