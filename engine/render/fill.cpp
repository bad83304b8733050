#include "engine/render/fill.h"

#include <algorithm>

namespace engine {

namespace {

constexpr int MostTiles = 256;  // along one axis

// Images are computed for each axis separately: a list of spans for the width, one for the height, and a quad for each
// pair.
struct Span {
  float from, to;     // in the rectangle
  float first, last;  // on the picture, in pixels; vertical ones count downwards
};
using Spans = std::vector<Span>;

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
    if (first < last) kept.push_back(part(span, first, last));
  }
  spans = std::move(kept);
}

struct Axis {           // one axis of a sprite, in pixels and in the direction of the rectangle
  float first, last;    // without margins
  float before, whole;  // the first margin, and the size with both
  float border[2];      // of a nine-slice
};

Spans simple(const Axis& sprite, float from, float size) {
  const float scale = size / sprite.whole, start = from + sprite.before * scale;
  return {{start, start + std::abs(sprite.last - sprite.first) * scale, sprite.first, sprite.last}};
}

Spans sliced(const Axis& sprite, float from, float size, float pixel) {
  const float way = sprite.first < sprite.last ? 1 : -1;
  const float edges[] = {from, from + sprite.border[0] * pixel, from + size - sprite.border[1] * pixel, from + size};
  const float on[] = {sprite.first, sprite.first + sprite.border[0] * way, sprite.last - sprite.border[1] * way,
                      sprite.last};
  Spans spans;
  for (int i = 0; i < 3; ++i) {
    if (edges[i] < edges[i + 1]) spans.push_back({edges[i], edges[i + 1], on[i], on[i + 1]});
  }
  return spans;
}

Spans tiled(const Axis& sprite, float from, float size, float pixel) {
  const float tile = sprite.whole * pixel;
  Spans spans;
  for (int i = 0; i < MostTiles && tile * float(i) < size; ++i) {
    spans.push_back(simple(sprite, from + tile * float(i), tile)[0]);
  }
  cut(spans, from, from + size);
  return spans;
}

Sprite wholeOf(ivec2 size) { return {.size = size, .whole = size}; }

Sprite cellOf(const Sheet& sheet, ivec2 page, int frame) {
  const ivec2 size = page / sheet.grid;
  frame = std::clamp(frame, 0, sheet.frames - 1);
  return {.at = size * ivec2(frame % sheet.grid.x, frame / sheet.grid.x), .size = size, .whole = size};
}

float valueOf(const Material& material, std::string_view property) { return std::get<float>(material[property]); }

// The current frame of a sheet: looped by time, or chosen by its progress.
int frameOf(const Material& material, Brush& brush) {
  const int first = std::get<int>(material["_StartIndex"]), named = std::get<int>(material["_EndIndex"]);
  const int last = named < 0 ? material.sheet->frames - 1 : named;
  const float current = valueOf(material, "_CurrentIndex");
  const int count = std::max(last - first, 0) + 1;
  if (current >= 0) return first + std::min(int((1 - current) * float(count)), count - 1);
  if (count > 1) brush.again();
  return first + int(std::fmod(brush.time() * material.sheet->rate, count));
}

// Handles materials that only change frame, colour and light. They need no program of their own, so many such things
// are drawn in one go. Returns whether this was one of them.
bool isSimple(Brush& brush, const Material& material, Colour& colour, int& frame) {
  const std::string_view way = material.way->name;
  if (way == "plain") return true;
  if (way == "skeleton") {
    constexpr float strength = 0.3f;  // a figure that is lit up again and again stays recognisable
    const Colour added = std::get<Colour>(material["_Black"]);  // its alpha isn't used
    brush.light({strength * added.r, strength * added.g, strength * added.b, 1});
  } else if (way == "cell") {
    frame = int(valueOf(material, "_CurrentIndex"));
  } else if (way == "sheet") {
    const float glow = valueOf(material, "_Glow");
    brush.light({glow, glow, glow, 1});
    colour.a *= valueOf(material, "_Alpha");
    if (material.sheet) frame = frameOf(material, brush);
  } else {
    return false;
  }
  return true;
}

}  // namespace

Sprite take(Brush& brush, const Asset<Material>& material, const Picture& own, Colour& colour) {
  int frame = 0;
  if (material && !isSimple(brush, *material, colour, frame)) brush.take(material);
  if (material && material->sheet) {
    const Texture& page = textureOf(material->sheet);
    brush.take(page);
    return cellOf(*material->sheet, page.size(), frame);
  }
  const Picture& picture = material && material->picture ? material->picture : own;
  if (picture.sprite) {
    brush.take(textureOf(picture.atlas));
    return *picture.sprite;
  }
  if (!picture.pixels) return wholeOf({1, 1});
  brush.take(textureOf(picture.pixels));
  return wholeOf(picture.pixels->size);
}

void fill(Brush& brush, const Asset<Material>& material, Fill with) {
  using Mode = Image::Mode;
  const vec4 area = with.area;
  const bool partly = with.mode == Mode::FilledSliced;
  const float wide = partly ? area.z * std::clamp(with.share, 0.f, 1.f) : area.z;
  if (!(wide > 0 && area.w > 0)) return;
  const Sprite sprite = take(brush, material, with.picture, with.colour);
  brush.whole(area);

  const float pixel = brush.pixel();
  const Axis across{float(sprite.at.x),
                    float(sprite.at.x + sprite.size.x),
                    float(sprite.margin.x),
                    float(sprite.whole.x),
                    {float(sprite.border.x), float(sprite.border.z)}};
  const Axis up{float(sprite.at.y + sprite.size.y),
                float(sprite.at.y),
                float(sprite.whole.y - sprite.margin.y - sprite.size.y),
                float(sprite.whole.y),
                {float(sprite.border.w), float(sprite.border.y)}};
  Spans widths, heights;
  if ((with.mode == Mode::Sliced || partly) && sprite.border != glm::ivec4(0)) {
    const auto room = [](float size, const Axis& axis) { return size / (axis.border[0] + axis.border[1]); };
    const float scale = std::min({pixel, room(area.z, across), room(area.w, up)});  // if too small, all shrink
    // A small share keeps its round end, and the other one is cut.
    widths = sliced(across, area.x, std::max(wide, scale * (across.border[0] + across.border[1])), scale);
    heights = sliced(up, area.y, area.w, scale);
    if (partly) cut(widths, area.x, area.x + wide);
  } else if (with.mode == Mode::Tiled) {
    widths = tiled(across, area.x, area.z, pixel);
    heights = tiled(up, area.y, area.w, pixel);
  } else {
    widths = simple(across, area.x, area.z);
    heights = simple(up, area.y, area.w);
    if (partly) cut(widths, area.x, area.x + wide);
  }
  for (const Span& y : heights) {
    for (const Span& x : widths) {
      brush.quad(vec4(x.from, y.from, x.to - x.from, y.to - y.from),
                 vec4(x.first, y.last, x.last - x.first, y.first - y.last), with.colour);
    }
  }
}

}  // namespace engine
