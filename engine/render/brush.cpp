/*
 * Turns quads and glyphs in an object's coordinates into vertices in the plane, and groups them
 * into strips that can be drawn in one go. Both kinds of quad end in Brush::add(), which extends
 * the last strip if it fits and so keeps the drawing order. Sketch::clip() can cut the finished
 * quads to a rectangle later; it relies on four vertices for each quad and keeps that rule.
 */
#include "engine/render/brush.h"

#include <algorithm>
#include <glm/common.hpp>

namespace engine {

namespace {

// Red is in the lowest byte. Colour (1, 0.5, 0, 0.5) with alpha 0.5 has a total alpha of 0.25 and
// becomes 0x40002040.
uint32_t packed(Colour colour, float alpha) {  // premultiplied, one byte for each part
  alpha *= colour.a;
  const auto byte = [](float value) { return uint32_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
  return byte(colour.r * alpha) | byte(colour.g * alpha) << 8 | byte(colour.b * alpha) << 16 | byte(alpha) << 24;
}

// Mixes each byte by itself, as mixing the whole numbers would carry from one part into the next.
uint32_t mix(uint32_t a, uint32_t b, float share) {
  uint32_t mixed = 0;
  for (const int shift : {0, 8, 16, 24}) {
    const float from = float(a >> shift & 255), to = float(b >> shift & 255);
    mixed |= uint32_t(from + (to - from) * share + 0.5f) << shift;
  }
  return mixed;
}

Vertex mix(const Vertex& a, const Vertex& b, float share) {
  return {glm::mix(a.at, b.at, share), glm::mix(a.on, b.on, share), mix(a.colour, b.colour, share),
          mix(a.second, b.second, share), glm::mix(a.more, b.more, share)};
}

// Keeps the part of a convex shape where distance() is not negative.
template <class Distance>
void cut(std::vector<Vertex>& shape, Distance distance) {
  static std::vector<Vertex> kept;
  kept.clear();
  for (size_t i = 0; i < shape.size(); ++i) {
    const Vertex &from = shape[i], &to = shape[(i + 1) % shape.size()];
    const float a = distance(from.at), b = distance(to.at);
    if (a >= 0) kept.push_back(from);
    // The edge crosses the border, so a new corner goes there: distances 3 and −1 give a share of
    // 0.75. The signs differ, so the divisor can't be 0.
    if ((a >= 0) != (b >= 0)) kept.push_back(mix(from, to, a / (a - b)));
  }
  std::swap(shape, kept);
}

}  // namespace

// The vectors keep their memory for the next use.
void Sketch::clear() {
  vertices.clear();
  strips.clear();
  moves = false;
}

// Cuts each quad along the four sides in turn. The cross product is positive on the inner side;
// for a mirrored rectangle all signs flip, which `way` undoes.
void Sketch::clip(const std::array<vec2, 4>& corners) {
  const auto cross = [](vec2 a, vec2 b) { return a.x * b.y - a.y * b.x; };
  const float way = cross(corners[3] - corners[0], corners[1] - corners[0]) < 0 ? -1.f : 1.f;  // −1 if mirrored
  static std::vector<Vertex> before, shape;
  std::swap(before, vertices);
  vertices.clear();
  const Vertex* next = before.data();
  for (Strip& strip : strips) {
    const size_t first = vertices.size();
    for (const Vertex* end = next + strip.vertices; next != end; next += 4) {
      shape.assign(next, next + 4);
      for (size_t i = 0; i < 4 && !shape.empty(); ++i) {
        const vec2 from = corners[i], along = corners[(i + 1) % 4] - from;
        cut(shape, [&](vec2 at) { return cross(at - from, along) * way; });
      }
      // Fans out from corner 0: a pentagon gives 0, 1, 2, 3 and 0, 3, 4, 4. The repeated corner
      // makes the second triangle of that quad empty.
      for (size_t i = 2; i < shape.size(); i += 2) {  // splits the polygon into quads; the last one may be a triangle
        for (const size_t corner : {size_t(0), i - 1, i, std::min(i + 1, shape.size() - 1)}) {
          vertices.push_back(shape[corner]);
        }
      }
    }
    strip.vertices = uint32_t(vertices.size() - first);
  }
  std::erase_if(strips, [](const Strip& strip) { return strip.vertices == 0; });
}

void Brush::quad(vec4 area, vec4 on, Colour colour) {
  const float right = area.x + area.z, top = area.y + area.w;
  quad(std::array{vec2(area.x, area.y), vec2(area.x, top), vec2(right, top), vec2(right, area.y)}, on, colour);
}

void Brush::quad(const std::array<vec2, 4>& corners, vec4 on, Colour colour) {
  const uint32_t tint = packed(colour, place_.alpha);
  // Without alpha the light brightens what is there but covers nothing.
  const uint32_t light = packed(light_, place_.alpha * colour.a) & 0xffffff;
  if (tint == 0 && light == 0) return;  // invisible, but the graphics card would still compute every pixel
  const vec2 size = texture_->size(), min = vec2(on) / size, max = vec2(on.x + on.z, on.y + on.w) / size;
  // Rows of a texture count downwards, so the lower corners take max.y.
  const vec2 places[] = {{min.x, max.y}, min, {max.x, min.y}, max};
  std::array<Vertex, 4> vertices;
  for (size_t i = 0; i < 4; ++i) {
    const vec2 inside = (corners[i] - vec2(whole_)) / vec2(whole_.z, whole_.w);
    vertices[i] = {place_.axes(corners[i]), places[i], tint, light, inside};
  }
  add(material_ ? Strip::Kind::Material : Strip::Kind::Plain, vertices);
}

void Brush::glyph(vec4 area, vec4 on, const Ink& ink) {
  const uint32_t topColour = packed(ink.top, place_.alpha), bottomColour = packed(ink.bottom, place_.alpha);
  const vec2 size = texture_->size(), min = vec2(on) / size, max = vec2(on.x + on.z, on.y + on.w) / size;
  const auto vertex = [&](float x, float y, vec2 at) {
    // In a line from 10 to 30, y = 25 gives 0.75. The two ends must differ. Parts of a glyph may
    // lie outside 0 … 1.
    const float height = (y - ink.lineBottom) / (ink.lineTop - ink.lineBottom);
    return Vertex{place_.axes({x, y}), at, topColour, bottomColour, {height, ink.edge}};
  };
  const float right = area.x + area.z, top = area.y + area.w;
  add(Strip::Kind::Glyphs, {vertex(area.x, area.y, {min.x, max.y}), vertex(area.x, top, min),
                            vertex(right, top, {max.x, min.y}), vertex(right, area.y, max)});
}

// A material counts just for its own kind, so one that is still set doesn't split a run of glyphs.
void Brush::add(Strip::Kind kind, const std::array<Vertex, 4>& corners) {
  const Strip* last = into_.strips.empty() ? nullptr : &into_.strips.back();
  const bool dressed = kind == Strip::Kind::Material;
  if (!last || last->kind != kind || last->texture != texture_ || (dressed && last->material != material_)) {
    into_.strips.push_back({kind, texture_, dressed ? material_ : nullptr});
  }
  into_.strips.back().vertices += 4;
  into_.vertices.insert(into_.vertices.end(), corners.begin(), corners.end());
}

}  // namespace engine
