// Rich text: "<color=#96FF08>3 left</color>, take <q=exp>".
//
// Colours are "#RRGGBB", "#RRGGBBAA" or a name, and may be nested. <q=…> puts a picture into the line: "atlas/sprite",
// or a sprite of the atlas "text". Whatever is no such tag, lacks its other half or names no picture is shown as it
// stands.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/ui/atlas.h"

namespace engine {

struct Marked {
  struct Tint {  // from that place up to the next one
    size_t from;
    std::optional<Colour> colour;  // none: the one of the whole text
  };
  struct Inlay {
    size_t at;
    Picture picture;
  };
  std::u16string text;  // each picture takes one place
  std::vector<Tint> tints;
  std::vector<Inlay> pictures;
};

Marked readMarkup(std::string_view text);
std::u16string decode(std::string_view utf8);  // what is no character becomes U+FFFD

}  // namespace engine
