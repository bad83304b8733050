/*
 * Builds one labelled sheet from the PNG files at a path and the text lists beside them. show
 * gathers named pictures, trims them to their content, shrinks the big ones and places them in
 * rows; the sheet can be allocated only then, as its height follows from the rows. The helpers for
 * atlases and previews take a path without extension and add ".png" or ".txt" themselves.
 */
#include "tools/art/paint/show.h"

#include <cairo.h>
#include <png.h>

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace art {

namespace fs = std::filesystem;

namespace {

// The sheet has a fixed width, and anything beyond it is clipped, so the largest picture has to
// stay well below it.
constexpr int width = 1500, margin = 14, label = 18, largest = 700;

struct Shown {
  std::string name;
  Picture picture;
};

void addAtlas(const fs::path& path, std::vector<Shown>& all) {
  const Picture page = readPng(path.string() + ".png");
  std::ifstream list(path.string() + ".txt");
  std::string line;
  // The first line isn't a sprite.
  std::getline(list, line);
  while (std::getline(list, line)) {
    std::istringstream words(line);
    std::string name;
    Box box;
    int left, top;
    Picture whole;
    // The sprite's box on the page, its offset in the original canvas, and the size of that
    // canvas.
    words >> name >> box.x >> box.y >> box.width >> box.height >> left >> top >> whole.width >> whole.height;
    whole = Picture(whole.width, whole.height);
    // Puts the sprite back where it was before it was packed. "arm 10 20 30 40 5 6 100 120" copies
    // 30 x 40 pixels from (10, 20) to (5, 6) of an empty 100 x 120 picture. The parts of a figure
    // line up because of this.
    lay(cut(page, box), whole, left, top);
    all.push_back({name, std::move(whole)});
  }
}

bool isAtlas(const fs::path& path) {  // its list has more than one line
  // A missing list fails at the first getline, so it isn't an atlas.
  std::ifstream list(path.string() + ".txt");
  std::string line;
  return std::getline(list, line) && std::getline(list, line);
}

// The parts of a figure share one canvas. The edges of the whole figure are behind them, "_rim" ones first.
Picture figure(const std::vector<Shown>& parts) {
  // Needs at least one part, and the first one sets the size of the canvas.
  Picture all(parts.front().picture.width, parts.front().picture.height);
  auto depth = [](const std::string& name) { return name.ends_with("_rim") ? 0 : name.ends_with("_back") ? 1 : 2; };
  // One pass for each depth keeps the list's order within it: arm, arm_rim, body_back are laid as
  // arm_rim, body_back, arm.
  for (int layer : {0, 1, 2})
    for (const Shown& part : parts)
      if (depth(part.name) == layer && !part.name.starts_with("headDown")) lay(part.picture, all);
  return all;
}

// The preview of a picture, a sheet or a figure: the whole picture, the first frame, or the parts put together.
Picture summary(const fs::path& path) {
  if (isAtlas(path)) {
    std::vector<Shown> parts;
    addAtlas(path, parts);
    return half(figure(parts));
  }
  Picture page = readPng(path.string() + ".png");
  std::ifstream list(path.string() + ".txt");
  int columns, rows;
  // Without a list of columns and rows, the page is a single picture.
  if (!(list >> columns >> rows)) return page;
  // A 400 x 100 page with "4 1" gives its first 100 x 100 pixels.
  return cut(page, {0, 0, page.width / columns, page.height / rows});
}

// (x, y) is the left end of the text's baseline, not its top. Cairo writes into the sheet's own
// pixels.
void write(Picture& sheet, const std::string& text, int x, int y) {
  cairo_surface_t* surface =
      cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(sheet.pixels.data()), CAIRO_FORMAT_ARGB32,
                                          sheet.width, sheet.height, sheet.width * 4);
  cairo_t* cairo = cairo_create(surface);
  cairo_select_font_face(cairo, "sans-serif", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
  cairo_set_font_size(cairo, 12);
  cairo_set_source_rgb(cairo, 0.8, 0.84, 1);
  cairo_move_to(cairo, x, y);
  cairo_show_text(cairo, text.c_str());
  cairo_destroy(cairo);
  cairo_surface_destroy(surface);
}

}  // namespace

Picture readPng(const fs::path& path) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_file(&image, path.c_str()))
    throw std::runtime_error(path.string() + ": " + image.message);
  // Set between the two calls, since libpng converts to it while reading. It has the channel order
  // of Pixel.
  image.format = PNG_FORMAT_BGRA;
  Picture picture(int(image.width), int(image.height));
  png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr);
  return picture;
}

Picture show(const fs::path& made, const std::string& path) {
  std::vector<Shown> all;
  if (fs::is_directory(made / path)) {
    for (const auto& entry : fs::directory_iterator(made / path))
      if (entry.path().extension() == ".png")
        all.push_back({entry.path().stem().string(), summary(fs::path(entry.path()).replace_extension())});
    // A directory is listed in no particular order.
    std::ranges::sort(all, {}, &Shown::name);
  } else if (isAtlas(made / path)) {
    addAtlas(made / path, all);
    if (std::ranges::any_of(all, [](const Shown& s) { return s.name.ends_with("_back"); }))
      all.insert(all.begin(), Shown{"", figure(all)});
  } else {
    all.push_back({path, readPng(made / (path + ".png"))});
  }

  // An empty picture becomes 0 x 0 but still gets a place and its name.
  for (Shown& one : all) one.picture = cut(one.picture, content(one.picture));
  std::vector<std::pair<int, int>> places;
  int x = margin, y = margin, high = 0;
  for (Shown& one : all) {
    while (one.picture.width > largest || one.picture.height > largest) one.picture = half(one.picture);
    // Allows about 7 pixels for each letter, so that a long name under a narrow picture doesn't
    // run into the next.
    const int wide = std::max(one.picture.width, int(one.name.size()) * 7) + margin;
    // Two pictures 700 wide end at x = 1442, so a third starts a new row. The test of x avoids an
    // empty row before something wider than the sheet.
    if (x + wide > width && x > margin) x = margin, y += high + label + margin, high = 0;
    places.push_back({x, y});
    x += wide;
    high = std::max(high, one.picture.height);
  }
  Picture sheet(width, y + high + label + margin);
  // Blue comes first in a Pixel, so these are #2F4A57 and #262D5E.
  std::ranges::fill(sheet.pixels,
                    path.starts_with("Game/") ? Pixel{0x57, 0x4A, 0x2F, 255} : Pixel{0x5E, 0x2D, 0x26, 255});
  for (size_t i = 0; i < all.size(); ++i) {
    lay(all[i].picture, sheet, places[i].first, places[i].second);
    // The baseline is 13 pixels below the picture, which leaves 5 for descenders.
    write(sheet, all[i].name, places[i].first, places[i].second + all[i].picture.height + label - 5);
  }
  return sheet;
}

}  // namespace art
