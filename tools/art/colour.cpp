/*
 * Converts colours to OKLab and back, and builds the grades on top. A grade usually goes through
 * toLab(), scaled() and fromLab(), and some then mix in a fixed tint; silhouettes ignore the
 * colour they get. findGrade() turns a name from outside into one of these functions. No state is
 * kept, and results are opaque.
 */
#include "tools/art/colour.h"

#include <algorithm>
#include <cmath>

namespace art {

using engine::Colour;

namespace {

// From sRGB to linear light, which the matrices in toLab() expect; gamma() is the way back.
float linear(float v) { return v <= 0.04045f ? v / 12.92f : std::pow((v + 0.055f) / 1.055f, 2.4f); }
float gamma(float v) {
  // OKLab can describe colours outside sRGB, which would give channels below 0 or above 1.
  v = std::clamp(v, 0.0f, 1.0f);
  return v <= 0.0031308f ? 12.92f * v : 1.055f * std::pow(v, 1 / 2.4f) - 0.055f;
}

Colour hex(unsigned rgb) { return {float(rgb >> 16) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, 1}; }

// Lightness from 0 to 1 lands between base and base + contrast: 0.2 and 0.68 give 0.2 to 0.88.
// Chroma is a factor for both axes, so the hue stays.
Lab scaled(Lab c, float base, float contrast, float chroma) {
  return {base + contrast * c.l, c.a * chroma, c.b * chroma};
}

// Dusk colours of the crowd: half as bright, never brighter than the rim of a warning or more colourful than a pickup.
Colour foe(Colour colour) {
  const Lab c = toLab(colour);
  // The factor that scaled() needs, not the chroma itself. A chroma of 0.1 keeps 0.62 of it; 0.2
  // would become 0.124, so the limit makes the factor 0.085 / 0.2 = 0.425. Pure grey has none, and
  // the test avoids a division by zero.
  const float chroma = c.chroma(), kept = chroma > 0 ? std::min(chroma * 0.62f, 0.085f) / chroma : 0;
  return mix(fromLab(scaled(c, 0.33f, 0.42f, kept)), hex(0x5A5C9A), 0.1f);
}

Colour elite(Colour colour) { return fromLab(scaled(toLab(colour), 0.2f, 0.68f, 0.85f)); }

// Fences and obstacles are as dim as the ground.
Colour scenery(Colour colour) { return mix(fromLab(scaled(toLab(colour), 0.2f, 0.3f, 0.4f)), hex(0x2E4A5E), 0.35f); }

// Things in the distance, behind night haze.
Colour far(Colour colour) { return mix(colour, hex(0x232B60), 0.72f); }

// Without chroma only lightness is left, and white ends at 0.72.
Colour grey(Colour colour) { return fromLab(scaled(toLab(colour), 0, 0.72f, 0)); }

// Silhouettes.
Colour ink(Colour) { return hex(0x1B1836); }
Colour paper(Colour) { return hex(0xFFF6E0); }
Colour lamp(Colour) { return hex(0xFFE27A); }

}  // namespace

float Lab::chroma() const { return std::hypot(a, b); }

// Linear light becomes the response of three kinds of cones, whose cube roots are then combined
// into lightness and two colour axes.
Lab toLab(Colour colour) {
  const float r = linear(colour.r), g = linear(colour.g), b = linear(colour.b);
  const float l = std::cbrt(0.4122214708f * r + 0.5363325363f * g + 0.0514459929f * b);
  const float m = std::cbrt(0.2119034982f * r + 0.6806995451f * g + 0.1073969566f * b);
  const float s = std::cbrt(0.0883024619f * r + 0.2817188376f * g + 0.6299787005f * b);
  return {0.2104542553f * l + 0.7936177850f * m - 0.0040720468f * s,
          1.9779984951f * l - 2.4285922050f * m + 0.4505937099f * s,
          0.0259040371f * l + 0.7827717662f * m - 0.8086757660f * s};
}

// Undoes toLab() in reverse order, with cubes for the cube roots.
Colour fromLab(Lab c) {
  const float l = c.l + 0.3963377774f * c.a + 0.2158037573f * c.b;
  const float m = c.l - 0.1055613458f * c.a - 0.0638541728f * c.b;
  const float s = c.l - 0.0894841775f * c.a - 1.2914855480f * c.b;
  const float l3 = l * l * l, m3 = m * m * m, s3 = s * s * s;
  return {gamma(4.0767416621f * l3 - 3.3077115913f * m3 + 0.2309699292f * s3),
          gamma(-1.2684380046f * l3 + 2.6097574011f * m3 - 0.3413193965f * s3),
          gamma(-0.0041960863f * l3 - 0.7034186147f * m3 + 1.7076147010f * s3), 1};
}

// Mixes in OKLab, where the steps between look even. A part of 0 gives the first colour and 1 the
// second.
Colour mix(Colour from, Colour to, float part) {
  const Lab a = toLab(from), b = toLab(to);
  return fromLab({a.l + (b.l - a.l) * part, a.a + (b.a - a.a) * part, a.b + (b.b - a.b) * part});
}

Grade findGrade(std::string_view name) {
  static constexpr std::pair<std::string_view, Grade> grades[] = {
      {"foe", foe},   {"elite", elite}, {"scenery", scenery}, {"far", far},
      {"grey", grey}, {"ink", ink},     {"paper", paper},     {"lamp", lamp}};
  for (const auto& [known, grade] : grades)
    if (known == name) return grade;
  return nullptr;
}

}  // namespace art
