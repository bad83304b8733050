#include "engine/bulk/grid.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace engine::bulk {

// Two strips cover the usual view. The cells are narrow, so that a view ends close to its real border.
Grid::Grid(float body, float reach, float span)
    : body_(body),
      span_(span),
      depth_(2.001f * (body + reach)),
      width_(depth_ / 5),
      stripsAUnit_(1 / depth_),
      columnsAUnit_(1 / width_),
      columns_(int(span / width_) + 1),
      strips_(int(span / depth_) + 1),
      cells_(size_t(columns_ * strips_ + 2 + lanes - 1) / lanes * lanes),
      views_(cells_.size()) {}

inline Ints Grid::columnOf(Floats x) const {
  return truncate(min(max((x - corner_.x) * columnsAUnit_, all(0.0f)), all(float(columns_ - 1))));
}
inline Ints Grid::stripOf(Floats z) const {
  return truncate(min(max((z - corner_.y) * stripsAUnit_, all(0.0f)), all(float(strips_ - 1))));
}

template <class Value>
static auto loadUpTo(std::span<const Value> from, int first) {  // reads nothing beyond the end
  if (size_t(first + lanes) <= from.size()) [[likely]]
    return load(&from[size_t(first)]);
  Value last[lanes] = {};
  std::copy(from.begin() + first, from.end(), last);
  return load(last);
}

void Grid::fill(std::span<const vec2> at, std::span<const float> radius, vec2 centre) {
  constexpr size_t most = (1 << 15) - 1;  // views_ keeps two rows in one number
  if (at.size() > most || at.size() != radius.size()) throw std::length_error("a grid can't hold these rows");
  corner_ = centre - span_ / 2;
  count_ = int(at.size());
  for (auto* list : {&x_, &z_, &radius_}) list->resize(at.size() + lanes);
  for (auto* list : {&row_, &cellOf_}) list->resize(at.size() + lanes);

  const int count = count_, large = columns_ * strips_;
  Floats widest = {};
  for (int i = 0; i < count; i += lanes) {
    const Points points = loadUpTo(at, i);
    const Floats size = loadUpTo(radius, i);
    const Ints fits = size <= body_;
    widest = max(widest, fits ? size : all(0.0f));
    store(&cellOf_[i], fits ? stripOf(points.z) * columns_ + columnOf(points.x) : all(large));
  }
  widest_ = 0;
  for (int lane = 0; lane < lanes; ++lane) widest_ = std::max(widest_, widest[lane]);
  widest_ *= 1.00001f;  // so that rounding hides no neighbour

  int* cells = cells_.data();
  std::fill_n(cells, cells_.size(), 0);
  for (int i = 0; i < count; ++i) ++cells[cellOf_[i]];
  sumUp(cells_);
  for (int i = count; i-- > 0;) {
    const int to = --cells[cellOf_[i]];
    x_[to] = at[i].x, z_[to] = at[i].y, radius_[to] = radius[i], row_[to] = i;
  }
  small_ = cells_[large];
  opened_ = -1;
}

// If a seeker looks this far to both sides and the left end of its view is in a given cell, it sees an unbroken run of
// bodies in the strip. views_ holds that run for each cell: its first row in the lower half of the number, the row
// after its last in the upper half.
void Grid::open(float far) {
  if (std::exchange(opened_, far) == far) return;
  const int cells = columns_ * strips_, wide = std::min(int(2 * far / width_) + 2, columns_);
  for (int i = 0; i <= cells - wide; ++i) views_[i] = cells_[i] | cells_[i + wide] << 16;
  for (int end = columns_; end <= cells; end += columns_) {  // a view ends with its strip
    for (int i = end - wide; i < end; ++i) views_[i] = cells_[i] | cells_[end] << 16;
  }
}

void Grid::look(std::span<const vec2> from, float reach) {
  const float far = reach + widest_;
  const int seekers = int(from.size()), strips = int(2 * far / depth_) + 2;
  open(far);
  seen_.resize((from.size() + lanes) * size_t(strips));
  int* seen = seen_.data();
  for (int i = 0; i < seekers; i += lanes) {
    const Points at = loadUpTo(from, i);
    const Ints left = columnOf(at.x - far), last = stripOf(at.z + far);
    Ints strip = stripOf(at.z - far);
    for (int k = 0; k < strips; ++k, strip += 1, seen += lanes) {
      const Ints there = (strip <= last) & (laneNumbers + i < seekers);
      store(seen, gather(views_.data(), (strip * columns_ + left) & there) & there);
    }
  }
  cut(seekers, strips, size_t(count_ - small_) * from.size());

  for (int large = small_; large < count_; ++large) {
    const float border = reach + radius_[large];
    for (int i = 0; i < seekers; i += lanes) {
      const Points at = loadUpTo(from, i);
      const Floats x = at.x - x_[large], z = at.z - z_[large];
      const Ints near = (x * x + z * z <= border * border) & (laneNumbers + i < seekers);
      runs_.pour(near, laneNumbers + i, runOf(large, 1));
    }
  }
}

// Cuts each view into runs of up to eight bodies, and leaves room for `more` runs.
void Grid::cut(int seekers, int strips, size_t more) {
  Ints count = {};
  const int groups = (seekers + lanes - 1) / lanes;
  for (int i = 0; i < groups * strips * lanes; i += lanes) {
    const Ints seen = load(&seen_[i]);
    count += ((seen >> 16) - (seen & 0xffff) + 7) >> 3;
  }
  for (int lane = 0; lane < lanes; ++lane) more += size_t(count[lane]);
  runs_.begin(more);

  const int* seen = seen_.data();
  for (int i = 0; i < seekers; i += lanes) {
    for (int strip = 0; strip < strips; ++strip, seen += lanes) {
      Ints run = load(seen) - (load(seen) << 16);  // turns its end into its length
      const auto next = [&] {
        runs_.pour(run > 0xffff, laneNumbers + i, run);
        run += runOf(lanes, -lanes);
      };
      next();
      next();
      while (any(run > 0xffff)) [[unlikely]] next();
    }
  }
}

Grid::Overlaps Grid::overlaps() {
  const float far = 2 * widest_;
  open(far);
  seen_.resize(size_t(small_ + lanes) * 2);
  int* seen = seen_.data();
  for (int i = 0; i < small_; i += lanes, seen += 2 * lanes) {  // later bodies in its own strip, all in the next one
    const Floats x = load(&x_[i]), z = load(&z_[i]);
    const Ints who = laneNumbers + i, there = who < small_;
    const Ints left = columnOf(x - far), own = stripOf(z), next = stripOf(z + far);
    store(seen, ((gather(views_.data(), own * columns_ + left) & ~0xffff) | (who + 1)) & there);
    store(seen + lanes, gather(views_.data(), next * columns_ + left) & there & (next > own));
  }
  const int large = count_ - small_;
  cut(small_, 2, size_t(large) * size_t(count_ / lanes + 2));
  for (int i = small_; i < count_; ++i) {
    for (int first = 0; first < small_; first += lanes) runs_.add(i, runOf(first, small_ - first));
    for (int first = i + 1; first < count_; first += lanes) runs_.add(i, runOf(first, count_ - first));
  }

  overlaps_.begin(runs_.size() * lanes);
  const int* who = runs_.column<0>();
  const int* run = runs_.column<1>();
  for (size_t i = 0; i < runs_.size(); ++i) {
    const int a = who[i], b = firstOf(run[i]);
    const Floats x = x_[a] - load(&x_[b]), z = z_[a] - load(&z_[b]), radii = radius_[a] + load(&radius_[b]);
    const Ints overlap = (x * x + z * z < radii * radii) & isIn(run[i]);
    overlaps_.pour(overlap, row_[a], load(&row_[b]));
  }
  overlaps_.pour(Ints{}, 0, Ints{});  // fills up the last eight
  return {overlaps_.size(), overlaps_.column<0>(), overlaps_.column<1>()};
}

}  // namespace engine::bulk
