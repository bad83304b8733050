/*
 * Reads atlases, sheets of frames and pictures from files, and finds the picture that a path
 * names. Atlases and sheets share the .txt ending, so each reader checks the first line and
 * returns nullptr for the other kind. A path is tried as a sprite in an atlas first, then as a
 * picture of its own. Pixels keeps a decoded picture as runs of equal colours and unpacks it in
 * blocks.
 */
#include "engine/ui/atlas.h"

#include <SDL_image.h>

#include <fstream>
#include <sstream>
#include <stdexcept>

namespace engine {

namespace {

// Atlases and sheets both have a text file. That of an atlas begins with the page size; that of a sheet is one longer
// line.
Asset<Atlas> readAtlas(const std::filesystem::path& file) {
  auto atlas = std::make_shared<Atlas>();
  std::ifstream lines(file);
  std::string line, more;
  std::getline(lines, line);
  std::istringstream first(line);
  // Exactly two numbers make an atlas: "1024 512" passes, while "4 2 8 12 64 64 0.5 0.5" has a
  // third column and is left to readSheet().
  if (!(first >> atlas->size.x >> atlas->size.y) || first >> more) return nullptr;  // a sheet of frames
  atlas->page = std::filesystem::path(file).replace_extension(".png");
  for (int number = 2; std::getline(lines, line); ++number) {
    std::istringstream columns(line);
    std::string name;
    Sprite s;
    columns >> name >> s.at.x >> s.at.y >> s.size.x >> s.size.y >> s.margin.x >> s.margin.y >> s.whole.x >> s.whole.y;
    columns >> s.border.x >> s.border.y >> s.border.z >> s.border.w >> s.pivot.x >> s.pivot.y;
    // All 14 numbers after the name are required, so even an empty line is an error.
    if (!columns) throw std::runtime_error("line " + std::to_string(number) + ": not a sprite");
    atlas->sprites[name] = s;
  }
  return atlas;
}

Asset<Sheet> readSheet(const std::filesystem::path& file) {
  auto sheet = std::make_shared<Sheet>();
  std::string first;
  std::ifstream lines(file);
  std::getline(lines, first);
  std::istringstream line(first);
  line >> sheet->grid.x >> sheet->grid.y >> sheet->frames >> sheet->rate >> sheet->size.x >> sheet->size.y;
  line >> sheet->pivot.x >> sheet->pivot.y;
  if (!line) return nullptr;  // an atlas
  if (sheet->grid.x < 1 || sheet->grid.y < 1 || sheet->frames < 1) throw std::runtime_error("a sheet without frames");
  sheet->page = std::filesystem::path(file).replace_extension(".png");
  return sheet;
}

// Takes the surface and frees it.
std::vector<uint32_t> convert(SDL_Surface* decoded, ivec2& size) {
  std::vector<uint32_t> colours;
  SDL_Surface* plain = decoded ? SDL_ConvertSurfaceFormat(decoded, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
  SDL_FreeSurface(decoded);
  if (!plain) return colours;
  size = {plain->w, plain->h};
  colours.reserve(size_t(size.x) * size_t(size.y));
  for (int y = 0; y < size.y; ++y) {
    // Goes row by row, since pitch, the bytes from one row to the next, may be more than the
    // pixels need.
    const auto* line = reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(plain->pixels) + y * plain->pitch);
    colours.insert(colours.end(), line, line + size.x);
  }
  SDL_FreeSurface(plain);
  return colours;
}

AT_START(readsAssets<Atlas>("", ".txt", readAtlas) && readsAssets<Sheet>("", ".txt", readSheet) &&
         readsAssets<Pixels>("", ".png", readPixels));

}  // namespace

Asset<Atlas> loadAtlas(std::string_view name) {
  const std::string path(name);
  // "ui" becomes "Atlas/ui"; a name with a slash is used as it is.
  return load<Atlas>(path.find('/') == path.npos ? "Atlas/" + path : path);
}

bool hasSprite(std::string_view atlas, std::string_view name) {
  const auto loaded = loadAtlas(atlas);
  return loaded && loaded->sprites.contains(std::string(name));
}

vec2 Picture::size() const {
  if (sprite) return sprite->whole;
  return pixels ? vec2(pixels->size) : vec2(0);
}

bool readValue(std::string_view path, Picture& picture) {
  // "ui/gold" is the sprite "gold" in the atlas "ui". Without a slash the name is empty and the
  // whole path is tried as the atlas. If nothing is found, picture stays unchanged.
  const size_t slash = std::min(path.rfind('/'), path.size());
  const std::string name(path.substr(std::min(slash + 1, path.size())));
  const Asset<Atlas> atlas = loadAtlas(path.substr(0, slash));
  if (atlas && atlas->sprites.contains(name)) {
    // The atlas is stored too, because the sprite pointer leads into its map.
    picture = {atlas, &atlas->sprites.at(name), nullptr};
    return true;
  }
  const Asset<Pixels> pixels = load<Pixels>(path);
  if (pixels) picture = {nullptr, nullptr, pixels};
  return pixels != nullptr;
}

Pixels::Pixels(ivec2 size, std::span<const uint32_t> colours) : size(size) {
  for (const uint32_t colour : colours) {
    // Runs go on across the ends of rows: the colours A A B become A twice and B once.
    if (runs_.empty() || runs_.back().colour != colour) runs_.push_back({colour, 0});
    ++runs_.back().length;
  }
  runs_.shrink_to_fit();
}

void Pixels::read(const std::function<void(int y, std::span<const uint32_t> lines)>& take) const {
  constexpr int atOnce = 32;
  std::vector<uint32_t> lines;
  // A block is 32 rows, the last one perhaps fewer. At a width of 100 that is 3200 pixels, so a
  // run of 5000 fills one block and leaves 1800 for the next. The buffer is reused, so take must
  // not keep the span.
  const size_t full = size_t(size.x) * atOnce;
  lines.reserve(full);
  int y = 0;
  for (Run run : runs_) {
    while (run.length > 0) {
      const size_t part = std::min(size_t(run.length), full - lines.size());
      lines.insert(lines.end(), part, run.colour);
      run.length -= uint32_t(part);
      if (lines.size() < full) continue;
      take(y, lines);
      lines.clear(), y += atOnce;
    }
  }
  if (!lines.empty()) take(y, lines);
}

std::vector<uint32_t> Pixels::colours() const {
  std::vector<uint32_t> all;
  all.reserve(size_t(size.x) * size_t(size.y));
  read([&](int, std::span<const uint32_t> lines) { all.insert(all.end(), lines.begin(), lines.end()); });
  return all;
}

Asset<Pixels> readPixels(const std::filesystem::path& file) {
  ivec2 size{0};
  const std::vector<uint32_t> colours = convert(IMG_Load(file.c_str()), size);
  if (colours.empty()) throw std::runtime_error("not a picture");
  return std::make_shared<Pixels>(size, colours);
}

Asset<Pixels> decodePicture(std::string_view pngOrJpeg) {
  ivec2 size{0};
  // The stream reads the caller's bytes in place; the 1 makes SDL_image close it.
  std::vector<uint32_t> colours =
      convert(IMG_Load_RW(SDL_RWFromConstMem(pngOrJpeg.data(), int(pngOrJpeg.size())), 1), size);
  if (colours.empty()) return nullptr;
  for (uint32_t& colour : colours) {
    const uint32_t alpha = colour >> 24;
    // Multiplies a channel by alpha, rounded to the nearest: 200 at alpha 128 gives (25600 + 127)
    // / 255 = 100. readPixels() leaves the colours of files as they are.
    const auto part = [&](int from) { return ((colour >> from & 255) * alpha + 127) / 255 << from; };
    colour = alpha << 24 | part(16) | part(8) | part(0);
  }
  return std::make_shared<Pixels>(size, colours);
}

}  // namespace engine
