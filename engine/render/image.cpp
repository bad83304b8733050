/*
 * Turns an image into textured quads. drawImage() describes the sprite once for each axis, and the
 * mode decides how an axis becomes spans, which pair a stretch of the rectangle with a stretch of
 * the picture. The filled modes then cut one of the two lists, and each pair of spans left becomes
 * a quad. Heights run upwards in the rectangle but downwards in the picture, so their picture
 * ranges go from high to low.
 */
#include "engine/render/image.h"

#include <algorithm>

namespace engine {

namespace {

constexpr int MostTiles = 256;  // along one axis

// Everything an image does, it does along each axis alone: a list of spans for the width, one for the height, and a
// quad for each pair.
struct Span {
  float from, to;     // in the rectangle
  float first, last;  // on the picture, in pixels; heights run downwards there
};
using Spans = std::vector<Span>;

// Interpolates, so falling ranges work too: a span from 10 to 30 showing 0 to 40, cut to 15 to 20,
// shows 10 to 20.
Span part(const Span& whole, float from, float to) {
  const auto on = [&](float at) {
    return whole.first + (whole.last - whole.first) * (at - whole.from) / (whole.to - whole.from);
  };
  return {from, to, on(from), on(to)};
}

void cut(Spans& spans, float from, float to) {
  Spans kept;
  for (const Span& span : spans) {
    const float first = std::max(span.from, from), last = std::min(span.to, to);
    // Empty spans fail this test, so part() never divides by zero.
    if (first < last) kept.push_back(part(span, first, last));
  }
  spans = std::move(kept);
}

struct Axis {           // of a sprite, all in pixels and in the direction of the rectangle
  float first, last;    // what there is of it
  float before, whole;  // the margin in front, and the size with all margins
  float border[2];      // of a nine-slice
};

// Scaling by the size with margins keeps a trimmed sprite in place: 80 pixels behind a margin of
// 10, of 100 in all, cover 20 to 180 of a size of 200.
Spans simple(const Axis& sprite, float from, float size) {
  const float scale = size / sprite.whole, start = from + sprite.before * scale;
  return {{start, start + std::abs(sprite.last - sprite.first) * scale, sprite.first, sprite.last}};
}

// Only the middle stretches: with borders of 10 and no shrinking, 40 pixels on a size of 100 are
// split at 10 and 90, which show pixels 10 and 30.
Spans sliced(const Axis& sprite, float from, float size, float shrink) {
  const float way = sprite.first < sprite.last ? 1 : -1;
  const float edges[] = {from, from + sprite.border[0] * shrink, from + size - sprite.border[1] * shrink, from + size};
  const float on[] = {sprite.first, sprite.first + sprite.border[0] * way, sprite.last - sprite.border[1] * way,
                      sprite.last};
  Spans spans;
  for (int i = 0; i < 3; ++i) {
    if (edges[i] < edges[i + 1]) spans.push_back({edges[i], edges[i + 1], on[i], on[i + 1]});
  }
  return spans;
}

Spans tiled(const Axis& sprite, float from, float size) {
  Spans spans;
  // Tiles keep one unit per pixel. For a size of 100, tiles of 40 start at 0, 40 and 80, and cut()
  // halves the last.
  for (int i = 0; i < MostTiles && sprite.whole * float(i) < size; ++i) {
    spans.push_back(simple(sprite, from + sprite.whole * float(i), sprite.whole)[0]);
  }
  cut(spans, from, from + size);
  return spans;
}

}  // namespace

void drawImage(const Image& image, Brush& brush) {
  using Mode = Image::Mode;
  const auto& [atlas, sprite, picture] = image.source();
  const vec4 area = image.object().rect()->area();
  if (area.z <= 0 || area.w <= 0) return;
  Sprite all{.size = {1, 1}, .whole = {1, 1}};
  if (sprite) {
    all = *sprite;
    brush.take(textureOf(atlas));
  } else if (picture) {
    all.size = all.whole = picture->size;
    brush.take(textureOf(picture));
  }
  const Axis across{float(all.at.x),
                    float(all.at.x + all.size.x),
                    float(all.margin.x),
                    float(all.whole.x),
                    {float(all.border.x), float(all.border.z)}};
  const Axis up{float(all.at.y + all.size.y),
                float(all.at.y),
                float(all.whole.y - all.margin.y - all.size.y),
                float(all.whole.y),
                {float(all.border.w), float(all.border.y)}};

  Spans widths, heights;
  const Mode mode = image.mode;
  // Without borders the simple spans below are used, which FilledSliced still cuts.
  if ((mode == Mode::Sliced || mode == Mode::FilledSliced) && all.border != glm::ivec4(0)) {
    const auto room = [](float size, const Axis& axis) {
      return size / std::max(axis.border[0] + axis.border[1], 1.f);
    };
    // One factor for both axes keeps the corners in proportion: borders of 30 and 30 in a height
    // of 40 shrink to two thirds.
    const float shrink = std::min({1.f, room(area.z, across), room(area.w, up)});
    widths = sliced(across, area.x, area.z, shrink);
    heights = sliced(up, area.y, area.w, shrink);
  } else if (mode == Mode::Tiled) {
    widths = tiled(across, area.x, area.z);
    heights = tiled(up, area.y, area.w);
  } else {
    widths = simple(across, area.x, area.z);
    heights = simple(up, area.y, area.w);
  }
  if (mode == Mode::Filled || mode == Mode::FilledSliced) {
    const bool sideways = image.from == Image::From::Left || image.from == Image::From::Right;
    const bool backwards = image.from == Image::From::Right || image.from == Image::From::Top;
    const float start = sideways ? area.x : area.y, size = sideways ? area.z : area.w;
    const float share = std::clamp<float>(image.fill, 0, 1) * size;
    // From the right, a fill of 0.25 on a width of 200 keeps 150 to 200. A fill of 0 leaves no
    // spans, so nothing is drawn.
    cut(sideways ? widths : heights, backwards ? start + size - share : start,
        backwards ? start + size : start + share);
  }
  for (const Span& y : heights) {
    for (const Span& x : widths) {
      brush.quad(vec4(x.from, y.from, x.to - x.from, y.to - y.from),
                 vec4(x.first, y.last, x.last - x.first, y.first - y.last), image.colour);
    }
  }
}

}  // namespace engine
