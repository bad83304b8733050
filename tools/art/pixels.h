// Pictures in memory, and effects that SVG lacks: colour grades, edges that grow out of a silhouette, light, and the
// noise that eats a fallen grumbler.
//
// Colours are premultiplied. A pixel with colour but without alpha is light: it is added to the pixels below.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "tools/art/colour.h"

namespace art {

struct Pixel {
  uint8_t b = 0, g = 0, r = 0, a = 0;  // cairo's order
  bool operator==(const Pixel&) const = default;
};

struct Box {
  int x = 0, y = 0, width = 0, height = 0;
};

struct Picture {
  int width = 0, height = 0;
  std::vector<Pixel> pixels;

  Picture() = default;
  Picture(int width, int height) : width(width), height(height), pixels(size_t(width) * size_t(height)) {}
  Pixel& at(int x, int y) { return pixels[size_t(y) * size_t(width) + size_t(x)]; }
  const Pixel& at(int x, int y) const { return pixels[size_t(y) * size_t(width) + size_t(x)]; }
};

struct Edge {
  engine::Colour colour;
  float width = 0;  // pixels, outwards from the drawing
};

Box content(const Picture& picture);  // the part that isn't empty
Picture cut(const Picture& picture, Box box);
Picture half(const Picture& picture);  // averages blocks of four pixels
void lay(const Picture& above, Picture& below, int x = 0, int y = 0, float alpha = 1);

// The range of a picture's lightness (without the darkest and lightest tenth) and its chroma (without the highest
// tenth). Each layer of the battle has its own band, so that it stands out from the layer below.
struct Band {
  float darkest = 0, lightest = 0, chroma = 0;
};
Band measure(const Picture& picture);

void recolour(Picture& picture, Grade grade);
void grow(Picture& picture, std::span<const Edge> edges);  // the widest edge is lowest
void shine(Picture& picture);                              // turns the drawing into light
// Makes holes about `grain` pixels wide; (x, y) is the picture's position in their pattern.
void eat(Picture& picture, float part, float grain, int x = 0, int y = 0);

}  // namespace art
