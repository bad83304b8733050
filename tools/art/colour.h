// Colour rules of the art, in OKLab, where lightness and chroma match what people see.
//
// The crowd, the bosses and the scenery use the same icons as the menus. A grade moves an icon's colours into the range
// of lightness and chroma for its place, so that thousands of grumblers never hide the hero, its shots or a danger.
#pragma once

#include <string_view>

#include "engine/base/maths.h"

namespace art {

struct Lab {
  float l = 0, a = 0, b = 0;
  float chroma() const;
};

Lab toLab(engine::Colour colour);    // ignores alpha
engine::Colour fromLab(Lab colour);  // clamped to what a screen can show
engine::Colour mix(engine::Colour from, engine::Colour to, float part);

using Grade = engine::Colour (*)(engine::Colour);
Grade findGrade(std::string_view name);  // empty if there is none

}  // namespace art
