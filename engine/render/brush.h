// Draws things on canvases and in the arena: quads in the coordinates of their object, back to front.
//
//   void Text::draw(Brush& brush) const {
//     brush.take(glyphs);
//     for (…) brush.glyph({left, bottom, width, height}, {x, y, w, h}, ink);
//   }
//
// Areas are left, bottom, width and height in the object. Areas of a texture are left, top, width and height in its
// pixels. On a canvas the result is kept until the thing changes, so draw() needn't be fast. If a thing moves by
// itself, call again() in each draw().
#pragma once

#include <array>

#include "engine/render/texture.h"
#include "engine/ui/material.h"

namespace engine {

struct Vertex {
  vec2 at;                  // in the plane of the canvas or the ground
  vec2 on;                  // on the texture, 0 … 1
  uint32_t colour, second;  // premultiplied. `second` is added; for glyphs it is the colour at the line's bottom
  vec2 more;                // position in the whole thing, 0 … 1; for glyphs: height in the line, and edge
};

struct Strip {  // consecutive quads with the same texture and material
  enum class Kind { Plain, Glyphs, Material };
  Kind kind;
  const Texture* texture;
  Asset<Material> material;  // for Kind::Material
  uint32_t vertices = 0;     // four for each quad

  bool isLike(const Strip& other) const {
    return kind == other.kind && texture == other.texture && material == other.material;
  }
};

struct Sketch {  // the quads of one thing, or of many
  std::vector<Vertex> vertices;
  std::vector<Strip> strips;
  bool moves = false;  // changes with time, even if nothing else does

  void clear();
  void clip(const std::array<vec2, 4>& corners);  // cuts off everything outside the rectangle
};

struct Axes {  // maps an object's coordinates to the plane
  vec2 origin{0}, x{1, 0}, y{0, 1};
  vec2 operator()(vec2 local) const { return origin + x * local.x + y * local.y; }
  bool operator==(const Axes&) const = default;
};

struct Ink {
  Colour top, bottom;                 // ends of a gradient across the line
  float lineTop = 1, lineBottom = 0;  // their heights in the object
  float edge = 0.5f;                  // field value at which the glyph ends; a lower one makes it grow
};

constexpr float PixelsPerUnit = 48;  // resolution of pictures in the arena; on canvases a pixel is one unit

class Brush {
 public:
  struct Place {
    Axes axes;
    float alpha = 1;             // of the groups around the thing
    float unit = PixelsPerUnit;  // size of a unit of the arena, in the object's units
    double time = 0;             // game time, or real time on canvases
  };
  Brush(Sketch& into, const Place& place) : into_(into), place_(place) {}
  float unit() const { return place_.unit; }
  float pixel() const { return place_.unit / PixelsPerUnit; }  // size of a picture's pixel, in the object's units
  double time() const { return place_.time; }
  void again() { into_.moves = true; }

  // For all following quads:
  void take(const Texture& texture) { texture_ = &texture; }  // without one they are plain white
  void take(Asset<Material> material) { material_ = std::move(material); }
  void light(Colour added) { light_ = added; }  // where the texture isn't transparent
  void whole(vec4 area) { whole_ = area; }      // all of the thing, for materials that depend on the position in it

  void quad(vec4 area, vec4 on, Colour colour);
  void quad(const std::array<vec2, 4>& corners, vec4 on, Colour colour);  // in the order of Rect::corners()
  void glyph(vec4 area, vec4 on, const Ink& ink);                         // the texture must hold distance fields

 private:
  void add(Strip::Kind kind, const std::array<Vertex, 4>& corners);

  Sketch& into_;
  Place place_;
  const Texture* texture_ = &whiteTexture();
  Asset<Material> material_;
  Colour light_{0, 0, 0, 0};
  vec4 whole_{0, 0, 1, 1};
};

}  // namespace engine
