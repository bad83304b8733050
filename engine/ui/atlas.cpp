#include "engine/ui/atlas.h"

#include <SDL_image.h>

#include <fstream>
#include <sstream>
#include <stdexcept>

namespace engine {

namespace {

// Both kinds of page have a text beside them. One with sprites begins with the size of the page, one with frames has a
// single, longer line.
Asset<Atlas> readAtlas(const std::filesystem::path& file) {
  auto atlas = std::make_shared<Atlas>();
  std::ifstream lines(file);
  std::string line, more;
  std::getline(lines, line);
  std::istringstream first(line);
  if (!(first >> atlas->size.x >> atlas->size.y) || first >> more) return nullptr;  // a sheet of frames
  atlas->page = std::filesystem::path(file).replace_extension(".png");
  for (int number = 2; std::getline(lines, line); ++number) {
    std::istringstream columns(line);
    std::string name;
    Sprite s;
    columns >> name >> s.at.x >> s.at.y >> s.size.x >> s.size.y >> s.margin.x >> s.margin.y >> s.whole.x >> s.whole.y;
    columns >> s.border.x >> s.border.y >> s.border.z >> s.border.w >> s.pivot.x >> s.pivot.y;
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
Asset<Pixels> convert(SDL_Surface* decoded) {
  if (!decoded) return nullptr;
  SDL_Surface* plain = SDL_ConvertSurfaceFormat(decoded, SDL_PIXELFORMAT_RGBA32, 0);
  SDL_FreeSurface(decoded);
  if (!plain) return nullptr;
  auto pixels = std::make_shared<Pixels>();
  pixels->size = {plain->w, plain->h};
  const size_t line = size_t(plain->w) * 4;
  pixels->rgba.reserve(line * size_t(plain->h));
  for (int y = 0; y < plain->h; ++y) {
    const auto* from = static_cast<const uint8_t*>(plain->pixels) + size_t(y) * size_t(plain->pitch);
    pixels->rgba.insert(pixels->rgba.end(), from, from + line);
  }
  SDL_FreeSurface(plain);
  return pixels;
}

AT_START(readsAssets<Atlas>("", ".txt", readAtlas) && readsAssets<Sheet>("", ".txt", readSheet) &&
         readsAssets<Pixels>("", ".png", readPixels));

}  // namespace

Asset<Atlas> loadAtlas(std::string_view name) {
  const std::string path(name);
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
  const size_t slash = std::min(path.rfind('/'), path.size());
  const std::string name(path.substr(std::min(slash + 1, path.size())));
  const Asset<Atlas> atlas = loadAtlas(path.substr(0, slash));
  if (atlas && atlas->sprites.contains(name)) {
    picture = {atlas, &atlas->sprites.at(name), nullptr};
    return true;
  }
  const Asset<Pixels> pixels = load<Pixels>(path);
  if (pixels) picture = {nullptr, nullptr, pixels};
  return pixels != nullptr;
}

Asset<Pixels> readPixels(const std::filesystem::path& file) {
  Asset<Pixels> pixels = convert(IMG_Load(file.c_str()));
  if (!pixels) throw std::runtime_error("not a picture");
  return pixels;
}

Asset<Pixels> decodePicture(std::string_view pngOrJpeg) {
  const Asset<Pixels> decoded = convert(IMG_Load_RW(SDL_RWFromConstMem(pngOrJpeg.data(), int(pngOrJpeg.size())), 1));
  if (!decoded) return nullptr;
  auto multiplied = std::make_shared<Pixels>(*decoded);
  for (size_t i = 0; i < multiplied->rgba.size(); ++i) {
    uint8_t& value = multiplied->rgba[i];
    if (i % 4 != 3) value = uint8_t((value * multiplied->rgba[i | 3] + 127) / 255);
  }
  return multiplied;
}

}  // namespace engine
