// FreeType draws the glyph at twice the size. Squared distances to the nearest pixel inside and outside are found along
// all columns, then along all rows, as the lower envelope of one parabola for each pixel (Felzenszwalb and
// Huttenlocher), so that the work grows with the number of pixels alone. Half covered pixels count by their share,
// which places the outline much finer than one pixel.
#include "engine/text/field.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <cmath>

#include "engine/text/face.h"

namespace engine {

namespace {

constexpr float Far = 1e10f;

// For each place the least of value + squared distance over all places; `step` leads from one to the next.
void spread(float* values, int count, int step) {
  static std::vector<float> own, starts;
  static std::vector<int> tops;  // of the parabolas that matter; each is the lowest from its start on
  own.resize(size_t(count));
  starts.resize(size_t(count) + 1);
  tops.resize(size_t(count));
  for (int i = 0; i < count; ++i) own[size_t(i)] = values[i * step];
  int last = -1;
  for (int i = 0; i < count; ++i) {
    if (own[size_t(i)] >= Far) continue;
    float start = -Far;
    for (; last >= 0; --last) {
      const int before = tops[size_t(last)];
      start = (own[size_t(i)] - own[size_t(before)] + float(i * i - before * before)) / float(2 * (i - before));
      if (start > starts[size_t(last)]) break;
    }
    if (last < 0) start = -Far;
    tops[size_t(++last)] = i;
    starts[size_t(last)] = start;
  }
  if (last < 0) return;
  starts[size_t(last) + 1] = Far;
  for (int i = 0, at = 0; i < count; ++i) {
    while (starts[size_t(at) + 1] < float(i)) ++at;
    const int away = i - tops[size_t(at)];
    values[i * step] = own[size_t(tops[size_t(at)])] + float(away * away);
  }
}

void spread(std::vector<float>& values, ivec2 size) {
  for (int x = 0; x < size.x; ++x) spread(&values[size_t(x)], size.y, size.x);
  for (int y = 0; y < size.y; ++y) spread(&values[size_t(y * size.x)], size.x, 1);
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
  const ivec2 from(evenBelow(left) - FieldReach * 2, evenBelow(top - height) - FieldReach * 2);
  const ivec2 size(evenBelow(left + width + 1) + FieldReach * 2 - from.x, evenBelow(top + 1) + FieldReach * 2 - from.y);
  const ivec2 corner(left - from.x, from.y + size.y - top);  // of the ink, from the top left
  static std::vector<float> outside, inside;                 // squared distances to the glyph and to what is none
  outside.assign(size_t(size.x * size.y), Far);
  inside.assign(outside.size(), 0);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const float share = float(ink.buffer[y * ink.pitch + x]) / 255;
      if (share == 0) continue;
      const size_t at = size_t((corner.y + y) * size.x + corner.x + x);
      const float beyond = 0.5f - share;  // from the pixel's middle to the outline
      outside[at] = share == 1 ? 0 : std::pow(std::max(beyond, 0.f), 2.f);
      inside[at] = share == 1 ? Far : std::pow(std::max(-beyond, 0.f), 2.f);
    }
  }
  spread(outside, size);
  spread(inside, size);

  field.from = from / 2;
  field.size = size / 2;
  field.values.resize(size_t(field.size.x * field.size.y));
  for (int y = 0; y < field.size.y; ++y) {
    for (int x = 0; x < field.size.x; ++x) {
      float sum = 0;  // of four distances, each in half pixels
      for (const int at : {0, 1, size.x, size.x + 1}) {
        const size_t place = size_t(y * 2 * size.x + x * 2 + at);
        sum += std::sqrt(inside[place]) - std::sqrt(outside[place]);
      }
      const float value = 0.5f + sum / 8 / (2 * FieldReach);
      field.values[size_t(y * field.size.x + x)] = uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f);
    }
  }
  return field;
}

}  // namespace engine
