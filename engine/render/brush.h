// What things on canvases and in the arena are drawn with: quads in the axes of their object, back to front.
//
//   void Text::draw(Brush& brush) const {
//     brush.take(glyphs);
//     for (…) brush.glyph({left, bottom, width, height}, {x, y, w, h}, ink);
//   }
//
// Areas are left, bottom, width and height in the object, places on a texture left, top, width and height in its
// pixels. On a canvas the result is kept until the thing changes, so draw() may take its time; what moves by itself
// says again().
#pragma once

#include <array>
#include <span>

#include "engine/render/texture.h"
#include "engine/ui/material.h"

namespace engine {

struct Vertex {
  vec2 at;                  // in the plane that is drawn
  vec2 on;                  // shares of the texture
  uint32_t colour, second;  // multiplied by alpha. The second is added; for glyphs it is that of the line's bottom
  vec2 more;                // shares of the whole thing; for glyphs height in the line and edge
};

struct Strip {  // quads that are drawn in one way
  enum class Kind { Plain, Glyphs, Material };
  Kind kind;
  const Texture* texture;
  Asset<Material> material;  // of the third kind
  uint32_t vertices = 0;     // four each

  bool isLike(const Strip& other) const {
    return kind == other.kind && texture == other.texture && material == other.material;
  }
};

struct Sketch {  // all that one thing draws, or many
  std::vector<Vertex> vertices;
  std::vector<Strip> strips;
  bool moves = false;  // by itself, with time

  void clear();
  void clip(const std::array<vec2, 4>& corners);  // leaves what lies in that rectangle
};

struct Axes {  // of an object, in the plane that is drawn
  vec2 origin{0}, x{1, 0}, y{0, 1};
  vec2 operator()(vec2 local) const { return origin + x * local.x + y * local.y; }
  bool operator==(const Axes&) const = default;
};

struct Ink {
  Colour top, bottom;                 // of a line; in between it changes evenly
  float lineTop = 1, lineBottom = 0;  // heights in the object
  float edge = 0.5f;                  // the value in the field at which the glyph ends; a lower one makes it grow
};

constexpr float PixelsPerUnit = 48;  // pictures are painted for an arena of that scale; on canvases a pixel is 1

class Brush {
 public:
  struct Place {
    Axes axes;
    float alpha = 1;             // of what is around the thing
    float unit = PixelsPerUnit;  // size of a unit of the arena in the object
    double time = 0;             // by which things there move: that of the game, or on canvases the real one
  };
  Brush(Sketch& into, const Place& place) : into_(into), place_(place) {}
  float unit() const { return place_.unit; }
  float pixel() const { return place_.unit / PixelsPerUnit; }  // size of a picture's pixel in the object
  double time() const { return place_.time; }
  void again() { into_.moves = true; }

  // For all quads that follow.
  void take(const Texture& texture) { texture_ = &texture; }  // before that they are plain white
  void take(Asset<Material> material) { material_ = std::move(material); }
  void light(Colour added) { light_ = added; }  // where the texture has something
  void whole(vec4 area) { whole_ = area; }      // of the thing, for materials that ask where in it they are

  void quad(vec4 area, vec4 on, Colour colour);
  void quad(const std::array<vec2, 4>& corners, vec4 on, Colour colour);  // in the order of Rect::corners()
  void glyph(vec4 area, vec4 on, const Ink& ink);                         // from a texture that holds distance fields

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
