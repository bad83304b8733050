// FreeType draws the glyph at twice the size. The outline crosses each pixel that is partly covered; how much is
// covered, and on which side, gives the crossing point. Each pixel then looks for the nearest such point along its
// column, then along its row. Only a few pixels on either side matter, so plain loops over all of them, eight at a
// time, are faster than a cleverer method.
#include "engine/text/field.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <cmath>

#include "engine/text/face.h"

namespace engine {

namespace {

constexpr float Far = 1e5f;
constexpr int Reach = FieldReach * 2;  // in pixels of the drawing; also its margin on all sides

struct Drawing {
  ivec2 size;
  std::vector<float> ink;   // how much of each pixel is covered
  std::vector<float> x, y;  // from the pixel's centre to the outline; y is Far where no outline crosses it
  float* row(std::vector<float>& values, int line) const { return &values[size_t(line * size.x)]; }
};

void findOutline(Drawing& drawing) {
  drawing.x.assign(drawing.ink.size(), 0);
  drawing.y.assign(drawing.ink.size(), Far);
  const int line = drawing.size.x;
  for (int at = Reach * line; at < int(drawing.ink.size()) - Reach * line; ++at) {
    const float* ink = &drawing.ink[size_t(at)];
    const bool inside = ink[-1] > 0 && ink[1] > 0 && ink[-line] > 0 && ink[line] > 0;
    if (*ink == 0 || (*ink == 1 && inside)) continue;
    const vec2 towards((ink[1] - ink[-1]) * 2 + ink[1 - line] - ink[-1 - line] + ink[1 + line] - ink[-1 + line],
                       (ink[line] - ink[-line]) * 2 + ink[line - 1] - ink[-line - 1] + ink[line + 1] - ink[-line + 1]);
    const vec2 outline = towards * ((0.5f - *ink) / std::max(glm::length(towards), 0.001f));
    drawing.x[size_t(at)] = outline.x;
    drawing.y[size_t(at)] = outline.y;
  }
}

// Squared distances to the outline.
std::vector<float>& distances(Drawing& drawing) {
  static std::vector<float> columns, sides, all;
  columns.assign(drawing.ink.size(), Far * Far);  // squared distance in the column; sideways offset of that point
  sides.assign(drawing.ink.size(), 0);
  all.assign(drawing.ink.size(), Far * Far);
  const auto [width, height] = std::pair(drawing.size.x, drawing.size.y);
  for (int line = 0; line < height; ++line) {
    float* __restrict nearest = drawing.row(columns, line);
    float* __restrict side = drawing.row(sides, line);
    for (int from = std::max(line, Reach * 2) - Reach; from < std::min(line + 1, height - Reach * 2) + Reach; ++from) {
      const float *x = drawing.row(drawing.x, from), *y = drawing.row(drawing.y, from);
      const auto away = float(from - line);
      for (int i = Reach; i < width - Reach; ++i) {
        const float square = (away + y[i]) * (away + y[i]);
        side[i] = square < nearest[i] ? x[i] : side[i];
        nearest[i] = square < nearest[i] ? square : nearest[i];
      }
    }
  }
  for (int line = 0; line < height; ++line) {
    float* __restrict to = drawing.row(all, line);
    for (int away = -Reach; away <= Reach; ++away) {
      const float *column = drawing.row(columns, line), *side = drawing.row(sides, line);
      for (int i = Reach - away; i < width - Reach - away; ++i) {
        const float across = float(away) + side[i + away];
        to[i] = std::min(to[i], across * across + column[i + away]);
      }
    }
  }
  return all;
}

int evenBelow(int value) { return value & ~1; }

}  // namespace

DistanceField fieldOf(const Face& face, uint32_t glyph) {
  DistanceField field;
  FT_Face painter = face.painter();
  if (!painter) return field;
  FT_Set_Pixel_Sizes(painter, 0, FieldSize * 2);
  if (FT_Load_Glyph(painter, glyph, FT_LOAD_RENDER | FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return field;
  const FT_GlyphSlot drawn = painter->glyph;
  const FT_Bitmap& ink = drawn->bitmap;
  if (ink.width == 0 || ink.rows == 0) return field;

  const int left = drawn->bitmap_left, top = drawn->bitmap_top, width = int(ink.width), height = int(ink.rows);
  const ivec2 from(evenBelow(left) - Reach, evenBelow(top - height) - Reach);
  const ivec2 size(evenBelow(left + width + 1) + Reach - from.x, evenBelow(top + 1) + Reach - from.y);
  const ivec2 corner(left - from.x, from.y + size.y - top);  // top left corner of the glyph's bitmap
  static Drawing drawing;
  drawing.size = size;
  drawing.ink.assign(size_t(size.x * size.y), 0);
  for (int y = 0; y < height; ++y) {
    float* row = drawing.row(drawing.ink, corner.y + y) + corner.x;
    for (int x = 0; x < width; ++x) row[x] = float(ink.buffer[y * ink.pitch + x]) / 255;
  }
  findOutline(drawing);
  const std::vector<float>& squares = distances(drawing);

  field.from = from / 2;
  field.size = size / 2;
  field.values.resize(size_t(field.size.x * field.size.y));
  for (int y = 0; y < field.size.y; ++y) {
    for (int x = 0; x < field.size.x; ++x) {
      float sum = 0;  // of four distances, each in half pixels
      for (const int at : {0, 1, size.x, size.x + 1}) {
        const size_t place = size_t(y * 2 * size.x + x * 2 + at);
        sum += std::copysign(std::sqrt(squares[place]), drawing.ink[place] - 0.5f);
      }
      const float value = 0.5f + sum / 8 / (2 * FieldReach);
      field.values[size_t(y * field.size.x + x)] = uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f);
    }
  }
  return field;
}

}  // namespace engine
