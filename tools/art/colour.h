// Colour rules of the art, in OKLab: there lightness and chroma mean to the eye what they say.
//
// The crowd, the bosses and the scenery are made of the same icons as the menus. A grade moves an icon's colours into
// the band of lightness and chroma that belongs to its place, so that thousands of grumblers never hide the hero, his
// shots or a danger.
#pragma once

#include <string_view>

#include "engine/base/maths.h"

namespace art {

struct Lab {
  float l = 0, a = 0, b = 0;
  float chroma() const;
};

Lab toLab(engine::Colour colour);    // alpha is left out
engine::Colour fromLab(Lab colour);  // clamped to what a screen can show
engine::Colour mix(engine::Colour from, engine::Colour to, float part);

using Grade = engine::Colour (*)(engine::Colour);
Grade findGrade(std::string_view name);  // none when there is no such grade

}  // namespace art
