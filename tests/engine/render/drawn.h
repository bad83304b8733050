// The upper left corner of the picture as letters, one for each 80 design units: R, G, B, Y for colours, W for white, a
// digit for tenths of white, "." for black.
#pragma once

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <string>

#include "engine/base/files.h"
#include "engine/render/picture.h"
#include "engine/ui/atlas.h"
#include "engine/ui/graphic.h"
#include "tests/engine/ui/screen.h"

constexpr engine::ivec2 smallScreen{27, 48};  // a pixel is 40 units
constexpr engine::Colour red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

inline char letterOf(const uint8_t* pixel) {
  const auto [least, most] = std::minmax({pixel[0], pixel[1], pixel[2]});
  if (most - least < 40) return ".123456789W"[(most * 10 + 127) / 255];
  return pixel[0] > 127 ? (pixel[1] > 127 ? 'Y' : 'R') : pixel[1] > 127 ? 'G' : 'B';
}

inline std::string drawn(engine::ivec2 letters) {
  const auto file = std::filesystem::temp_directory_path() / ("drawn-" + std::to_string(::getpid()) + ".png");
  if (!engine::savePicture(file)) return "nothing";
  const auto picture = engine::readPixels(file);
  std::filesystem::remove(file);
  const std::vector<uint32_t> colours = picture->colours();
  std::string map;
  for (int y = 0; y < letters.y; ++y) {
    for (int x = 0; x < letters.x; ++x) {
      map += letterOf(reinterpret_cast<const uint8_t*>(&colours[size_t(y * 2 * picture->size.x + x * 2)]));
    }
    map += '\n';
  }
  return map;
}

// A rectangle with this size in letters, and this distance from the upper left corner of its parent.
inline engine::Object& put(engine::Object& parent, engine::vec2 at, engine::vec2 letters) {
  engine::Object& made = engine::create("rect", &parent);
  made.rect()->setAnchors({0, 1}, {0, 1});
  made.rect()->setPivot({0, 1});
  made.rect()->setAnchored(at * engine::vec2(80, -80));
  made.rect()->setSizeDelta(letters * 80.f);
  return made;
}

inline engine::Image& image(engine::Object& on, const char* sprite = "", engine::Colour colour = {}) {
  engine::Image& made = on.add<engine::Image>();
  if (*sprite) made.setSprite("marks", sprite);
  made.colour = colour;
  return made;
}
