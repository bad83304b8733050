/*
 * Sets up OpenGL for the quads that follow. takeUp() chooses a program by the kind of the strip,
 * gives it the lens and the material's values, and binds the textures. The programs share one
 * vertex shader and differ in how they colour pixels. They live in function statics that are built
 * on first use, so a GL context must be current by then.
 */
#include "engine/render/painter.h"

#include <GLES3/gl3.h>

#include <map>

namespace engine {

namespace {

// The lens scales with xy and shifts with zw, straight to clip coordinates. The vertex arrays have
// to use the same location numbers.
constexpr std::string_view panelCorners = R"(
uniform vec4 lens;
layout(location = 0) in vec2 at;
layout(location = 1) in vec2 on;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec4 second;
layout(location = 4) in vec2 more;
out vec2 place, inside;
out vec4 tint, light;
void main() {
  gl_Position = vec4(at * lens.xy + lens.zw, 0.0, 1.0);
  place = on, inside = more, tint = colour, light = second;
}
)";

// Put in front of each pixel shader, which can therefore use these names undeclared. The picture
// stays on texture unit 0, the default of a sampler; Shading puts the mask on unit 1.
constexpr std::string_view common = R"(
uniform sampler2D picture, mask;
in vec2 place, inside;
in vec4 tint, light;
out vec4 colour;
float lightness(vec4 of) { return dot(of.rgb, vec3(0.3, 0.59, 0.11)); }
)";

// Colours have their alpha multiplied in. The second colour adds light in proportion to the
// texel's alpha, and no alpha of its own, so empty texels stay empty.
constexpr std::string_view plain = R"(
void main() {
  vec4 texel = texture(picture, place);
  colour = texel * tint + vec4(light.rgb * texel.a, 0.0);
}
)";

// The colour is computed for each pixel from its height in the line. Quads of joined letters have different heights, so
// colours interpolated between their corners would show every joint.
constexpr std::string_view glyphs = R"(
void main() {
  float field = texture(picture, place).r;
  float pixel = max(length(vec2(dFdx(field), dFdy(field))), 0.0001);
  colour = mix(light, tint, clamp(inside.x, 0.0, 1.0)) * clamp((field - inside.y) / pixel + 0.5, 0.0, 1.0);
}
)";

// Materials that need a program of their own; see ways().
const std::map<std::string_view, std::string_view> materials = {
    {"ground", R"(
uniform vec4 _MainTex;
void main() {
  vec2 at = inside * _MainTex.xy + _MainTex.zw;
  colour = texture(picture, vec2(at.x, 1.0 - at.y)) * tint;
}
)"},
    {"view-mask", R"(
uniform float _Radius, _SmoothMax;
uniform vec4 _Color;
void main() {
  float dark = smoothstep(_Radius, _Radius + max(_SmoothMax, 0.001), length(inside * 2.0 - 1.0));
  colour = vec4(_Color.rgb * _Color.a, _Color.a) * tint * dark;
}
)"},
    {"pool", R"(
uniform vec4 _Color;
void main() {
  float strength = pow(max(1.0 - length(inside * 2.0 - 1.0), 0.0), 1.4) * _Color.a;
  colour = vec4(_Color.rgb, 1.0) * tint * strength;
}
)"},
    {"grey", R"(
uniform vec4 _Color;
void main() {  // a cool grey, and darker, so that white writing stays readable on it
  vec4 texel = texture(picture, place);
  float light = pow(lightness(texel) / max(texel.a, 0.001), 0.6) * texel.a;  // dark colours become grey, not black
  colour = vec4(light * vec3(0.54, 0.56, 0.67), texel.a) * vec4(_Color.rgb * _Color.a, _Color.a) * tint;
}
)"},
    {"guide-mask", R"(
uniform vec4 _AreaMask, _Light;
uniform float _Corner;
void main() {  // a leaf, like all frames; how far a pixel lies beyond its edge says how much is dark and how much glows
  vec2 pixels = 1.0 / fwidth(inside), at = (inside - (_AreaMask.xy + _AreaMask.zw) * 0.5) * pixels;
  float corner = _Corner * pixels.x * (at.x * at.y < 0.0 ? 1.0 : 0.38);
  vec2 beyond = abs(at) - (_AreaMask.zw - _AreaMask.xy) * 0.5 * pixels + corner;
  float edge = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - corner;
  vec4 dark = texture(picture, place) * tint;
  float glow = _Light.a * dark.a * exp(-max(edge, 0.0) / max(_Corner * pixels.x * 1.5, 0.01));
  colour = (dark + vec4(_Light.rgb * glow, 0.0)) * clamp(edge + 0.5, 0.0, 1.0);
}
)"},
    {"tiles", R"(
uniform float _Radius, _RdiusScale[16];
void main() {  // leaves that grow from two corners of the screen to the middle, and shrink the other way round
  vec2 tile = inside * vec2(9.0, 16.0);
  vec2 leaf = fract(tile) * 2.0 - 1.0, at = (floor(tile) + 0.5) / vec2(9.0, 16.0);
  float late = min(length(at - vec2(0.0, 1.0)), length(at - vec2(1.0, 0.0)));
  float grown = clamp((1.0 - abs(_Radius * 2.0 - 1.0)) * 2.0 - late, 0.0, 1.0) * 1.42;
  float reach = leaf.x * leaf.y < 0.0 ? length(leaf) : max(abs(leaf.x), abs(leaf.y));
  colour = reach < grown * _RdiusScale[int(clamp(tile.y, 0.0, 15.0))] ? texture(picture, place) * tint : vec4(0.0);
}
)"},
    {"skill-icon", R"(
uniform float _RangeGray, _RangeFlow;
void main() {  // colour spreads from the middle; the gleam runs from one corner to the other
  vec4 texel = texture(picture, place);
  float coloured = smoothstep(0.0, 0.1, _RangeGray * 0.85 - length(inside - 0.5));
  float gleam = 1.0 - smoothstep(0.0, 0.08, abs((inside.x + inside.y) * 0.5 - mix(-0.2, 1.2, _RangeFlow)));
  colour = vec4(mix(vec3(lightness(texel)), texel.rgb, coloured) + gleam * 0.6 * texel.a, texel.a) * tint;
}
)"},
    {"night", R"(
void main() {  // above and below the picture, its edge goes on, and dissolves so that it shows no streaks
  float noise = fract(52.983 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584)))) - 0.5;  // finer than a step
  float beyond = max(abs(place.y - 0.5) - 0.499, 0.0);
  vec4 texel = texture(picture, vec2(place.x + noise * beyond, clamp(place.y, 0.001, 0.999)));
  colour = texel * tint + vec4(light.rgb * texel.a + noise / 255.0 * tint.a, 0.0);
}
)"},
    {"scroll", R"(
uniform vec4 _MainTex_ST, _MaskTex_ST;
vec2 on(vec4 by) {
  vec2 at = inside * by.xy + by.zw;
  return vec2(at.x, 1.0 - at.y);
}
void main() { colour = texture(picture, on(_MainTex_ST)) * tint * texture(mask, on(_MaskTex_ST)).a; }
)"},
};

struct Shading {  // a program with the locations of its properties
  Program program;
  std::vector<int> properties;

  explicit Shading(std::string_view pixels) : program(panelCorners, std::string(common) + std::string(pixels)) {
    // glUniform1i() sets a value in the current program, so this one has to be in use first.
    program.use({});
    glUniform1i(program.uniform("mask"), 1);
  }
};

// Finds the program by the position of the way, worked out from its address. So way must be an
// element of ways() itself, not a copy, and ways() must keep its elements in place after the first
// call, which builds the programs for all of them.
const Shading& shadingOf(const Way& way) {
  static const std::vector<Shading> all = [] {
    std::vector<Shading> made;
    for (const Way& one : ways()) {
      const auto own = materials.find(one.name);
      // Ways without pixels of their own get the plain ones, but still a separate Shading, so that
      // positions here match those in ways().
      Shading& shading = made.emplace_back(own == materials.end() ? plain : own->second);
      for (const auto& property : one.properties) {
        // In the order of the way's properties, since takeUp() pairs them with the material's
        // values by index.
        shading.properties.push_back(shading.program.uniform(std::string(property.first).c_str()));
      }
    }
    return made;
  }();
  return all[size_t(&way - ways().data())];
}

void give(int uniform, const Property& property) {
  if (const auto* number = std::get_if<float>(&property)) return glUniform1f(uniform, *number);
  if (const auto* four = std::get_if<vec4>(&property)) return glUniform4fv(uniform, 1, &four->x);
  if (const auto* colour = std::get_if<Colour>(&property)) return glUniform4fv(uniform, 1, &colour->r);
  if (const auto* list = std::get_if<std::vector<float>>(&property)) {
    std::array<float, 16> all;
    // A short list is repeated: 1, 2, 3 becomes 1, 2, 3, 1 and so on. An empty one gives 1
    // everywhere, and entries after the 16th are dropped. The "tiles" shader declares its array
    // with the same size.
    for (size_t i = 0; i < all.size(); ++i) all[i] = list->empty() ? 1 : (*list)[i % list->size()];
    glUniform1fv(uniform, int(all.size()), all.data());
  }
}

void bind(uint32_t place, const Texture& texture, int wrap) {
  glActiveTexture(GL_TEXTURE0 + place);
  glBindTexture(GL_TEXTURE_2D, texture.sent());
  // Wrapping belongs to the texture, not to the unit. A picture may be clamped in one strip and
  // repeated in the next, so it is set at each binding.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

const Shading& usual() {
  static const Shading shading(plain);
  return shading;
}
const Shading& letters() {
  static const Shading shading(glyphs);
  return shading;
}

}  // namespace

// One way is enough, because the first call of shadingOf() builds the programs of all ways. There
// must be at least one.
void buildPrograms() { usual(), letters(), shadingOf(ways().front()); }

void takeUp(const Strip& strip, const Lens& lens) {
  if (strip.kind != Strip::Kind::Material) {
    (strip.kind == Strip::Kind::Glyphs ? letters() : usual()).program.use(lens);
    // Clamped, so that filtering at the edge of a picture doesn't mix in its opposite side.
    return bind(0, *strip.texture, GL_CLAMP_TO_EDGE);
  }
  const Material& material = *strip.material;
  const Shading& shading = shadingOf(*material.way);
  shading.program.use(lens);
  // There may be fewer values than properties, but not more. A property without a value keeps what
  // the program was last given.
  for (size_t i = 0; i < material.values.size(); ++i) give(shading.properties[i], material.values[i]);
  // Without a mask, white leaves a product with it unchanged. Repeating lets coordinates run past
  // 1, as they can in "scroll".
  bind(1, material.mask.pixels ? textureOf(material.mask.pixels) : whiteTexture(), GL_REPEAT);
  bind(0, *strip.texture, GL_REPEAT);
}

void wipe(ivec2 at, ivec2 size, vec3 colour) {
  // glClear() ignores the viewport but keeps to the scissor rectangle. The test has to be switched
  // off again, or later drawing would be cut to it as well.
  glEnable(GL_SCISSOR_TEST);
  glScissor(at.x, at.y, size.x, size.y);
  glClearColor(colour.r, colour.g, colour.b, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glDisable(GL_SCISSOR_TEST);
}

}  // namespace engine
