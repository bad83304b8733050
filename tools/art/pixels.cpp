/*
 * Combines, measures and changes pictures pixel by pixel. lay and grow share over for blending,
 * and lay and eat share faded. Both treat all four channels alike, and that is how a pixel with
 * colour but no alpha ends up added to what is below. grow makes a map of distances from the
 * alpha, with one run of nearest for each column and then each row, and colours the surroundings
 * by it. The effects work in place and don't enlarge a picture, so the caller has to leave room
 * for edges.
 */
#include "tools/art/pixels.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <functional>

namespace art {

using engine::Colour;

namespace {

uint8_t byte(float v) { return uint8_t(std::lround(std::clamp(v, 0.0f, 1.0f) * 255)); }
// Takes a colour that isn't premultiplied and ignores its own alpha in favour of the argument.
Pixel pixel(Colour c, float alpha) { return {byte(c.b * alpha), byte(c.g * alpha), byte(c.r * alpha), byte(alpha)}; }

// With 128 as the upper alpha, 200 below contributes (200 * 127 + 127) / 255 = 100. The limit of
// 255 matters for light: its alpha is 0, so 200 on 100 would be 300 and wrap round.
Pixel over(Pixel above, Pixel below) {
  const int rest = 255 - above.a;
  auto channel = [&](uint8_t a, uint8_t b) { return uint8_t(std::min(255, a + (b * rest + 127) / 255)); };
  return {channel(above.b, below.b), channel(above.g, below.g), channel(above.r, below.r), channel(above.a, below.a)};
}

Pixel faded(Pixel p, float kept) {
  // The share has to be from 0 to 1, or the channels would overflow. At 1 the pixel stays exactly
  // the same.
  const int part = int(std::lround(kept * 255));
  for (uint8_t* channel : {&p.b, &p.g, &p.r, &p.a}) *channel = uint8_t((*channel * part + 127) / 255);
  return p;
}

// Squared distance of each cell of a line to its nearest source, where sources start with their own value: the lower
// envelope of parabolas (Felzenszwalb and Huttenlocher).
void nearest(float* line, int count, int step, std::vector<float>& value, std::vector<int>& at,
             std::vector<float>& from) {
  // A copy, because the line is overwritten with the results. The buffers are scratch space: value
  // and at need count elements, from needs one more.
  for (int i = 0; i < count; ++i) value[size_t(i)] = line[i * step];
  // The envelope so far: at[k] is the cell where parabola k is lowest, and from[k] is where it
  // starts to be the lowest of all.
  int last = 0;
  at[0] = 0;
  from[0] = -1e20f;
  from[1] = 1e20f;
  for (int i = 1; i < count; ++i) {
    float meet;
    do {
      const int j = at[size_t(last)];
      // Where the two parabolas cross: equal values at cells 0 and 4 meet at 16 / 8 = 2. If that's
      // not after the start of the previous one, the previous one is hidden and dropped.
      meet = (value[size_t(i)] - value[size_t(j)] + float(i * i - j * j)) / float(2 * (i - j));
    } while (meet <= from[size_t(last)] && --last >= 0);
    ++last;
    at[size_t(last)] = i;
    from[size_t(last)] = meet;
    from[size_t(last) + 1] = 1e20f;
  }
  // k only moves forward, so the time is linear. The huge last border stops it.
  for (int i = 0, k = 0; i < count; ++i) {
    while (from[size_t(k) + 1] < float(i)) ++k;
    const int d = i - at[size_t(k)];
    line[i * step] = float(d * d) + value[size_t(at[size_t(k)])];
  }
}

float noise(float x, float y) {  // smooth, 0 to 1, about one peak for each unit
  auto corner = [](int x, int y) {
    // A hash of the coordinates, with intended unsigned overflow, so the same corner has the same
    // value in every call and nothing is stored.
    uint32_t h = uint32_t(x) * 0x9E3779B1u ^ uint32_t(y) * 0x85EBCA77u;
    h = (h ^ h >> 15) * 0x2C1B3C6Du;
    return float((h ^ h >> 13) & 0xFFFF) / 65535;
  };
  // Rounding down also works left of zero: -0.5 is in cell -1, half way across.
  const int i = int(std::floor(x)), j = int(std::floor(y));
  float u = x - float(i), v = y - float(j);
  // Flattens the slope at the corners, so that no creases show between cells.
  u = u * u * (3 - 2 * u);
  v = v * v * (3 - 2 * v);
  return std::lerp(std::lerp(corner(i, j), corner(i + 1, j), u), std::lerp(corner(i, j + 1), corner(i + 1, j + 1), u),
                   v);
}

}  // namespace

Box content(const Picture& picture) {
  // Starts inside out, so that the first filled row sets both sides.
  int left = picture.width, right = 0, top = picture.height, bottom = 0;
  auto filled = [&](int y, int from, int to) {  // the first pixel isn't empty, or two neighbours differ
    const Pixel* p = &picture.at(0, y) + from;
    // If the first pixel is empty and each equals its neighbour, all are empty; one memcmp of the
    // row with itself, shifted by a pixel, finds out.
    return from < to && (*p != Pixel{} || std::memcmp(p, p + 1, size_t(to - from - 1) * sizeof(Pixel)) != 0);
  };
  for (int y = 0; y < picture.height; ++y) {
    // Looks only outside the borders found so far. The loop below has no limit of its own and
    // relies on this test.
    if (filled(y, 0, left))
      for (left = 0; picture.at(left, y) == Pixel{};) ++left;
    if (filled(y, right, picture.width))
      for (right = picture.width; picture.at(right - 1, y) == Pixel{};) --right;
    if (left < right && filled(y, left, right)) top = std::min(top, y), bottom = y + 1;
  }
  return bottom ? Box{left, top, right - left, bottom - top} : Box{};
}

Picture cut(const Picture& picture, Box box) {
  Picture part(box.width, box.height);
  // Nothing is clipped, so the box has to lie within the picture.
  for (int y = 0; y < box.height; ++y) std::copy_n(&picture.at(box.x, box.y + y), box.width, &part.at(0, y));
  return part;
}

Picture half(const Picture& picture) {
  // An odd last row or column is dropped.
  Picture small(picture.width / 2, picture.height / 2);
  for (int y = 0; y < small.height; ++y)
    for (int x = 0; x < small.width; ++x) {
      const Pixel p[] = {picture.at(2 * x, 2 * y), picture.at(2 * x + 1, 2 * y), picture.at(2 * x, 2 * y + 1),
                         picture.at(2 * x + 1, 2 * y + 1)};
      // The 2 rounds to nearest: 255, 255, 0 and 0 give 128. As colours are premultiplied, empty
      // pixels don't tint the mean.
      auto mean = [&](uint8_t Pixel::*c) { return uint8_t((p[0].*c + p[1].*c + p[2].*c + p[3].*c + 2) / 4); };
      small.at(x, y) = {mean(&Pixel::b), mean(&Pixel::g), mean(&Pixel::r), mean(&Pixel::a)};
    }
  return small;
}

void lay(const Picture& above, Picture& below, int left, int top, float alpha) {
  // Starts and ends where both pictures have pixels, so any position is allowed, also a negative
  // one.
  for (int y = std::max(0, -top); y < above.height && y + top < below.height; ++y)
    for (int x = std::max(0, -left); x < above.width && x + left < below.width; ++x) {
      const Pixel p = above.at(x, y);
      // Saves time only, since an empty pixel would change nothing. Light isn't empty, so it gets
      // through.
      if (p == Pixel{}) continue;
      Pixel& q = below.at(x + left, y + top);
      q = over(alpha < 1 ? faded(p, alpha) : p, q);
    }
}

Band measure(const Picture& picture) {
  std::vector<float> lightness, chroma;
  for (const Pixel& p : picture.pixels)
    if (p.a == 255) {
      const Lab lab = toLab({float(p.r) / 255, float(p.g) / 255, float(p.b) / 255, 1});
      lightness.push_back(lab.l);
      chroma.push_back(lab.chroma());
    }
  auto at = [](std::vector<float>& values, size_t tenth) {
    if (values.empty()) return 0.0f;
    // Of 11 values, tenth 1 picks the second lowest and tenth 9 the second highest, so a few
    // extreme pixels don't count. Only as much is sorted as this needs.
    const auto place = values.begin() + std::ptrdiff_t((values.size() - 1) * tenth / 10);
    std::ranges::nth_element(values, place);
    return *place;
  };
  return {at(lightness, 1), at(lightness, 9), at(chroma, 9)};
}

void recolour(Picture& picture, Grade grade) {
  Pixel seen, made;  // the last conversion, since flat art repeats its colours
  for (Pixel& p : picture.pixels) {
    // Leaves light as it is; its alpha of 0 would also be a division by zero below.
    if (!p.a) continue;
    if (p != seen) {
      const float a = p.a;
      // It starts as an empty pixel, which can't get here, so the first pixel is always converted.
      seen = p;
      made = pixel(grade({float(p.r) / a, float(p.g) / a, float(p.b) / a, 1}), a / 255);
    }
    p = made;
  }
}

void grow(Picture& picture, std::span<const Edge> edges) {
  if (edges.empty() || picture.pixels.empty()) return;
  const int width = picture.width, height = picture.height;
  std::vector<float> distance;
  for (const Pixel& p : picture.pixels) {
    // Pixels at least half covered are at distance 0; one covered by a quarter is at 0.25.
    const float gap = std::max(0.0f, 0.5f - float(p.a) / 255);  // from the outline to a partly covered pixel
    distance.push_back(p.a ? gap * gap : 1e10f);
  }
  const size_t longest = size_t(std::max(width, height));
  std::vector<float> value(longest), from(longest + 1);
  std::vector<int> at(longest);
  // Squared distances add up across the two directions: 4 down gives 16, then 3 across makes 25, a
  // distance of 5.
  for (int x = 0; x < width; ++x) nearest(&distance[size_t(x)], height, width, value, at, from);
  for (int y = 0; y < height; ++y) nearest(&distance[size_t(y * width)], width, 1, value, at, from);

  std::vector<Edge> inwards(edges.begin(), edges.end());
  // Widest first, so that each narrower edge is painted over the wider ones.
  std::ranges::sort(inwards, std::greater(), &Edge::width);
  for (size_t i = 0; i < picture.pixels.size(); ++i) {
    const float d = std::sqrt(distance[i]);
    Pixel& p = picture.pixels[i];
    // An opaque pixel would hide its edges, and nothing reaches this far beyond the widest one.
    if (p.a == 255 || d > inwards[0].width + 1) continue;
    Pixel below;
    // An edge 5 wide is full up to 4.5, half at 5 and gone at 5.5, which smooths its rim.
    for (const Edge& edge : inwards)
      below = over(pixel(edge.colour, edge.colour.a * std::clamp(edge.width + 0.5f - d, 0.0f, 1.0f)), below);
    p = over(p, below);
  }
}

void shine(Picture& picture) {
  // With alpha 0, over keeps all of what is below and adds the colour. Grades, edges and measuring
  // skip such pixels, so they have to come before.
  for (Pixel& p : picture.pixels) p.a = 0;
}

void eat(Picture& picture, float part, float grain, int x0, int y0) {
  if (part <= 0) return;
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) {
      const float u = float(x + x0) / grain, v = float(y + y0) / grain;
      // Two sizes of noise, together from 0 to 1; where they are below part, there is a hole. The
      // 9 keeps the finer one from repeating the coarse one's corners near the origin.
      const float left = 0.7f * noise(u, v) + 0.3f * noise(2 * u + 9, 2 * v) - part;
      Pixel& p = picture.at(x, y);
      // Noise changes more slowly with a larger grain, so multiplying by it keeps the rims of
      // holes about equally sharp. With grain 16, a pixel is untouched from about 0.045 above the
      // threshold and gone 0.045 below.
      p = faded(p, std::clamp(left * grain * 0.7f + 0.5f, 0.0f, 1.0f));
    }
}

}  // namespace art
