// Pictures as data: atlases with many sprites, sheets with frames, and single pictures.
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
  ivec2 margin{0}, whole{0};  // empty margin cut off at the left and top; size with all margins, in design units
  glm::ivec4 border{0};       // left, top, right, bottom of a nine-slice; all 0: no nine-slice
  vec2 pivot{0.5f};           // fractions of the whole size, from the lower left
};

struct Atlas {
  std::filesystem::path page;  // the picture's file, for readPixels()
  ivec2 size{0};               // of that picture
  std::unordered_map<std::string, Sprite> sprites;
};

// "uicommon" is in the folder Atlas, "Game/UI/WeaponIcon" has its own path.
Asset<Atlas> loadAtlas(std::string_view name);
bool hasSprite(std::string_view atlas, std::string_view name);

struct Sheet {  // frames of one size, from the top left; load<Sheet>("Game/Monster/M10101")
  std::filesystem::path page;
  ivec2 grid{1};     // columns, rows
  int frames = 1;    // frames on it
  float rate = 0;    // frames a second, when it plays by itself
  vec2 size{1};      // in the arena
  vec2 pivot{0.5f};  // fractions of the size, from the lower left
};

// A whole picture; load<Pixels>("Texture/MissionIcon/Mission_01"). Nearly all pictures are flat colours with wide
// margins. Stored as runs of one colour they take a tenth of the memory, so the game can keep pictures ready that the
// graphics card doesn't need yet.
class Pixels {
 public:
  Pixels(ivec2 size, std::span<const uint32_t> colours);

  const ivec2 size;
  std::vector<uint32_t> colours() const;  // from the top left, red in the lowest byte, multiplied by alpha
  // The same, a few lines at a time, to avoid a copy of the whole picture.
  void read(const std::function<void(int y, std::span<const uint32_t> lines)>& take) const;

 private:
  struct Run {
    uint32_t colour, length;
  };
  std::vector<Run> runs_;
};

struct Picture {  // a sprite of an atlas, a whole picture, or nothing
  Asset<Atlas> atlas;
  const Sprite* sprite = nullptr;
  Asset<Pixels> pixels;

  explicit operator bool() const { return sprite || pixels; }
  bool operator==(const Picture&) const = default;
  vec2 size() const;  // with all margins, in design units
};
bool readValue(std::string_view path, Picture& picture);  // "atlas/name", or the path of a whole picture

Asset<Pixels> readPixels(const std::filesystem::path& file);  // for the game's own files, which are premultiplied
Asset<Pixels> decodePicture(std::string_view pngOrJpeg);      // for other pictures; nullptr if damaged

}  // namespace engine
