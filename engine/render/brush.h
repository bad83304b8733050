// What things on canvases and in the arena are drawn with: quads in the axes of their object, back to front.
//
//   void Text::draw(Brush& brush) const {
//     brush.take(glyphs);
//     for (…) brush.glyph({left, bottom, width, height}, {x, y, w, h}, ink);
//   }
//
// Whoever calls draw() keeps the result until the thing changes, so it may take its time and must not depend on the
// frame. Areas are left, bottom, width and height in design units, places on a texture left, top, width and height in
// its pixels.
#pragma once

#include <array>
#include <span>

#include "engine/render/texture.h"

namespace engine {

struct Vertex {
  vec2 at;                  // design units
  vec2 on;                  // shares of the texture
  uint32_t colour, second;  // multiplied by alpha; for glyphs at the top and at the bottom of the line
  vec2 more;                // for glyphs: height in the line, edge
};

struct Strip {  // quads that are drawn in one way
  const Texture* texture;
  bool glyphs;
  uint32_t vertices;  // four each
  bool isLike(const Strip& other) const { return texture == other.texture && glyphs == other.glyphs; }
};

struct Sketch {  // all that one thing draws
  std::vector<Vertex> vertices;
  std::vector<Strip> strips;

  void clear();
  void clip(const std::array<vec2, 4>& corners);  // leaves what lies in that rectangle
};

struct Axes {  // of an object, in the plane that is drawn
  vec2 origin{0}, x{1, 0}, y{0, 1};
  vec2 operator()(vec2 local) const { return origin + x * local.x + y * local.y; }
};

struct Ink {
  Colour top, bottom;                 // of a line; in between it changes evenly
  float lineTop = 1, lineBottom = 0;  // heights in the object
  float edge = 0.5f;                  // the value in the field at which the glyph ends; a lower one makes it grow
};

class Brush {
 public:
  Brush(Sketch& into, const Axes& axes, float alpha) : into_(into), axes_(axes), alpha_(alpha) {}

  void take(const Texture& texture) { texture_ = &texture; }  // for all that follows; before, quads are plain
  void quad(vec4 area, vec4 on, Colour colour);
  void quad(const std::array<vec2, 4>& corners, vec4 on, Colour colour);  // in the order of Rect::corners()
  void glyph(vec4 area, vec4 on, const Ink& ink);                         // from a texture that holds distance fields

 private:
  void add(bool glyphs, const std::array<Vertex, 4>& corners);

  Sketch& into_;
  const Texture* texture_ = &whiteTexture();
  Axes axes_;
  float alpha_;
};

}  // namespace engine
