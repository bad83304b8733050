#include "engine/bulk/grid.h"

#include <algorithm>
#include <cassert>

namespace engine {

#ifndef CUT
#define CUT 5
#endif

Grid::Grid(float body, float reach, float span)
    : body_(body),
      span_(span),
      depth_(2.001f * (body + reach)),
      width_(depth_ / CUT),
      columns_(int(span / width_) + 1),
      strips_(int(span / depth_) + 1),
      cells_(size_t(columns_ * strips_) + 2), windows_(cells_.size()) {}

inline Ints Grid::columnOf(Floats x) const {
  return truncate(min(max((x - corner_.x) * (1 / width_), all(0.0f)), all(float(columns_ - 1))));
}
inline Ints Grid::stripOf(Floats z) const {
  return truncate(min(max((z - corner_.y) * (1 / depth_), all(0.0f)), all(float(strips_ - 1))));
}

static Points loadUpTo(std::span<const vec2> from, int first) {  // reads nothing behind the end
  if (size_t(first + lanes) <= from.size()) [[likely]] return load(&from[size_t(first)]);
  vec2 last[lanes] = {};
  std::copy(from.begin() + first, from.end(), last);
  return load(last);
}

void Grid::fill(std::span<const vec2> at, std::span<const float> radius, vec2 centre) {
  assert(at.size() < 1 << 15);
  corner_ = centre - span_ / 2;
  count_ = int(at.size());
  for (auto* list : {&x_, &z_, &radius_}) list->resize(at.size() + lanes);
  for (auto* list : {&row_, &cellOf_}) list->resize(at.size() + lanes);

  for (int i = 0; i < count_; i += lanes) {
    const Points points = loadUpTo(at, i);
    store(&cellOf_[size_t(i)], stripOf(points.z) * columns_ + columnOf(points.x));
  }
  const int large = columns_ * strips_;
  for (int i = 0; i < count_; ++i) cellOf_[i] = radius[i] > body_ ? large : cellOf_[i];

  std::fill(cells_.begin(), cells_.end(), 0);
  for (int i = 0; i < count_; ++i) ++cells_[cellOf_[i]];
  int sum = 0;
  for (int& cell : cells_) cell = sum += cell;
  for (int i = count_; i-- > 0;) {
    const int to = --cells_[cellOf_[i]];
    x_[to] = at[i].x, z_[to] = at[i].y, radius_[to] = radius[i], row_[to] = i;
  }
  small_ = cells_[large];
}

// Whoever looks from a cell on so many to the right sees the bodies of all of them.
void Grid::open(float far) {
  const int cells = columns_ * strips_, wide = std::min(int(2 * far / width_) + 2, cells);
  for (int i = 0; i < cells - wide; ++i) windows_[i] = cells_[i] | cells_[i + wide] << 16;
  for (int i = cells - wide; i < cells; ++i) windows_[i] = cells_[i] | small_ << 16;
}

void Grid::cut(int seekers, int strips) {
  Ints total = {};
  for (int i = 0; i < seekers * strips; i += lanes) {
    const Ints view = load(&views_[i]);
    total += ((view >> 16) - (view & 0xffff) + 7) >> 3;
  }
  size_t sum = 0;
  for (int i = 0; i < lanes; ++i) sum += total[i];
  runs_.begin(sum);
  const int* view = views_.data();
  for (int i = 0; i < seekers; i += lanes) {
    const Ints who = laneNumbers + i;
    for (int k = 0; k < strips; ++k, view += lanes) {
      Ints first = load(view) & 0xffff;
      const Ints end = load(view) >> 16;
      runs_.pour(first < end, who, first, end);
      first += lanes;
      runs_.pour(first < end, who, first, end);
      first += lanes;
      while (_mm256_movemask_epi8(__m256i(first < end))) [[unlikely]] {
        runs_.pour(first < end, who, first, end);
        first += lanes;
      }
    }
  }
}

void Grid::look(std::span<const vec2> from, float reach) {
  const float far = reach + body_;
  open(far);
  const int count = int(from.size()), strips = int(2 * far / depth_) + 2;
  views_.resize(size_t(count + lanes) * size_t(strips));
  int* view = views_.data();
  for (int i = 0; i < count; i += lanes) {
    const Points at = loadUpTo(from, i);
    const Ints left = columnOf(at.x - far), last = stripOf(at.z + far);
    Ints strip = stripOf(at.z - far);
    for (int k = 0; k < strips; ++k, ++strip, view += lanes) {
      const Ints there = (strip <= last) & (laneNumbers + i < count);
      store(view, gather(windows_.data(), (strip * columns_ + left) & there) & there);
    }
  }
  cut(count, strips);
}

const Grid::Overlaps& Grid::overlaps() {
  const float far = 2 * body_;
  open(far);
  views_.resize(size_t(small_ + lanes) * 2);
  int* view = views_.data();
  for (int i = 0; i < small_; i += lanes, view += 2 * lanes) {
    const Floats x = load(&x_[i]), z = load(&z_[i]);
    const Ints who = laneNumbers + i, there = who < small_;
    const Ints left = columnOf(x - far), own = stripOf(z), next = stripOf(z + far);
    store(view, ((gather(windows_.data(), own * columns_ + left) & ~0xffff) | (who + 1)) & there);
    store(view + lanes, gather(windows_.data(), next * columns_ + left) & there & (next > own));
  }
  cut(small_, 2);
  overlaps_.begin(runs_.size() * lanes);
  const int *who = runs_.column<0>(), *first = runs_.column<1>(), *end = runs_.column<2>();
  for (size_t i = 0; i < runs_.size(); ++i) {
    const int a = who[i], b = first[i];
    const Floats x = x_[a] - load(&x_[b]), z = z_[a] - load(&z_[b]), radii = radius_[a] + load(&radius_[b]);
    const Floats squared = x * x + z * z;
    overlaps_.pour((squared < radii * radii) & (laneNumbers + b < end[i]), row_[a], load(&row_[b]), x, z, radii);
  }
  return overlaps_;
}

}  // namespace engine
