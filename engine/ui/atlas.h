// Pictures as data: many sprites on one page, frames on a sheet, and single ones.
#pragma once

#include <filesystem>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/assets.h"
#include "engine/base/maths.h"

namespace engine {

struct Sprite {
  ivec2 at{0}, size{0};       // on the page, in pixels from the top left, without empty margins
  ivec2 margin{0}, whole{0};  // what was cut off at the left and top; the size with all margins, in design units
  glm::ivec4 border{0};       // left, top, right, bottom of a nine-slice; all 0: it is none
  vec2 pivot{0.5f};           // shares of the whole size, from the lower left
};

struct Atlas {
  std::filesystem::path page;  // the picture's file, for readPixels()
  ivec2 size{0};               // of it
  std::unordered_map<std::string, Sprite> sprites;
};

// "uicommon" lies among the UI's own, "Game/UI/WeaponIcon" where it says.
Asset<Atlas> loadAtlas(std::string_view name);
bool hasSprite(std::string_view atlas, std::string_view name);

struct Sheet {  // frames of one size, from the top left; load<Sheet>("Game/Monster/M10101")
  std::filesystem::path page;
  ivec2 grid{1};     // columns, rows
  int frames = 1;    // that are there
  float rate = 0;    // a second, when they play by themselves
  vec2 size{1};      // in the arena
  vec2 pivot{0.5f};  // shares of the size, from the lower left
};

// A whole picture; load<Pixels>("Texture/MissionIcon/Mission_01"). Nearly all are flat colours with wide margins, so
// that runs of one colour take a tenth of the place, and the game can have at hand what the card doesn't need yet.
class Pixels {
 public:
  Pixels(ivec2 size, std::span<const uint32_t> colours);

  const ivec2 size;
  std::vector<uint32_t> colours() const;  // from the top left, red in the lowest byte, multiplied by alpha
  // The same a few lines at a time, so that no room is needed for all of it.
  void read(const std::function<void(int y, std::span<const uint32_t> lines)>& take) const;

 private:
  struct Run {
    uint32_t colour, length;
  };
  std::vector<Run> runs_;
};

struct Picture {  // a sprite of an atlas, a whole picture or neither
  Asset<Atlas> atlas;
  const Sprite* sprite = nullptr;
  Asset<Pixels> pixels;

  explicit operator bool() const { return sprite || pixels; }
  bool operator==(const Picture&) const = default;
  vec2 size() const;  // with all margins, in design units
};
bool readValue(std::string_view path, Picture& picture);  // "atlas/name" or the path of a whole one

Asset<Pixels> readPixels(const std::filesystem::path& file);  // one of the game's own, which are multiplied already
Asset<Pixels> decodePicture(std::string_view pngOrJpeg);      // one from outside; none when it is damaged

}  // namespace engine
