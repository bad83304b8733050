// Pictures in memory, and what a drawing needs that SVG lacks: colour grades, edges that grow out of a silhouette,
// light, and the noise that eats a fallen grumbler.
//
// Colours are multiplied by their alpha. A pixel with colour and without alpha is light: it adds to what lies below.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "tools/art/colour.h"

namespace art {

struct Pixel {
  uint8_t b = 0, g = 0, r = 0, a = 0;  // in the order in which cairo keeps them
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
  float width = 0;  // pixels, from the drawing outwards
};

Box content(const Picture& picture);  // what isn't empty
Picture cut(const Picture& picture, Box box);
Picture half(const Picture& picture);  // every four pixels become one
void lay(const Picture& above, Picture& below, int x = 0, int y = 0, float alpha = 1);

// How light and colourful a picture is: what lies between the darkest and the lightest tenth, and the chroma that nine
// in ten stay below. Each layer of the battle has a band of its own, so that the one above it stands out.
struct Band {
  float darkest = 0, lightest = 0, chroma = 0;
};
Band measure(const Picture& picture);

void recolour(Picture& picture, Grade grade);
void grow(Picture& picture, std::span<const Edge> edges);  // the widest lies lowest
void shine(Picture& picture);                              // turns the drawing into light
// Holes of about that many pixels; (x, y) is where the picture lies in their pattern.
void eat(Picture& picture, float part, float grain, int x = 0, int y = 0);

}  // namespace art
