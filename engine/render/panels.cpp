#include "engine/render/panels.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/render/image.h"
#include "engine/ui/changes.h"

namespace engine {

namespace {

Axes axesOf(const Object& object) {
  const vec2 origin = object.toWorld({0, 0, 0});
  return {origin, vec2(object.toWorld({1, 0, 0})) - origin, vec2(object.toWorld({0, 1, 0})) - origin};
}

std::array<vec2, 4> cornersOf(const Rect& rect) {
  const auto corners = rect.corners();
  return {corners[0], corners[1], corners[2], corners[3]};
}

// Which strip was last drawn on each part of the screen.
class Ground {
 public:
  struct Area {
    ivec2 from, to;
  };
  static Area around(std::span<const Vertex> vertices) {
    vec2 min = vertices[0].at, max = min;
    for (const Vertex& vertex : vertices) min = glm::min(min, vertex.at), max = glm::max(max, vertex.at);
    const vec2 last = vec2(Count) - 1.f;
    return {glm::clamp(min / Side, vec2(0), last), glm::clamp(max / Side, vec2(0), last)};
  }
  int last(const Area& area) const {
    int last = 0;
    for (int y = area.from.y; y <= area.to.y; ++y) {
      for (int x = area.from.x; x <= area.to.x; ++x) last = std::max(last, strip_[y][x]);
    }
    return last;
  }
  void draw(const Area& area, int strip) {
    for (int y = area.from.y; y <= area.to.y; ++y) {
      for (int x = area.from.x; x <= area.to.x; ++x) strip_[y][x] = strip;
    }
  }

 private:
  static constexpr ivec2 Count{24, 48};
  static constexpr float Side = 60;  // design units; what lies beyond counts to the outermost
  int strip_[Count.y][Count.x] = {};
};

}  // namespace

bool Panels::refresh() {
  const Showing& shown = showing();
  if (order_ != changes.order) {
    order_ = changes.order;
    items_.assign(shown.items.size(), {});
  }
  scopes_.clear();
  for (const Showing::Scope& scope : shown.scopes) {
    Scope own = scope.outer < 0 ? Scope{1, 0} : scopes_[size_t(scope.outer)];
    if (scope.group) own.alpha *= scope.group->alpha;
    if (scope.mask) scope.mask->corners(), own.moved = std::max(own.moved, scope.mask->lastMove());
    scopes_.push_back(own);
  }
  bool changed = false;
  for (size_t i = 0; i < items_.size(); ++i) changed |= refresh(items_[i], shown.items[i], shown);
  if (changed) gather();
  return changed;
}

bool Panels::refresh(Item& item, const Showing::Item& shown, const Showing& showing) {
  const Scope scope = shown.scope < 0 ? Scope{1, 0} : scopes_[size_t(shown.scope)];
  const Object& object = shown.component->object();
  const Rect* rect = object.rect();
  const uint64_t changed = std::max({shown.visual->lastChange(), rect ? rect->lastMove() : 0, scope.moved});
  if (item.at >= changed && item.at > 0 && item.alpha == scope.alpha && rect) return false;
  const bool blank = item.sketch.vertices.empty();
  item.sketch.clear();
  item.alpha = scope.alpha;
  item.at = changes.last;
  if (scope.alpha <= 0) return !blank;
  Brush brush(item.sketch, axesOf(object), scope.alpha);
  if (const auto* image = dynamic_cast<const Image*>(shown.component)) {
    drawImage(*image, brush);
  } else {
    shown.visual->draw(brush);
  }
  for (int outer = shown.scope; outer >= 0; outer = showing.scopes[size_t(outer)].outer) {
    if (const Rect* mask = showing.scopes[size_t(outer)].mask) item.sketch.clip(cornersOf(*mask));
  }
  return !blank || !item.sketch.vertices.empty();
}

void Panels::gather() {
  struct Piece {
    std::span<const Vertex> vertices;
    size_t strip;
  };
  static std::vector<Piece> pieces;
  pieces.clear();
  all_.clear();
  Ground ground;
  for (const Item& item : items_) {
    const Vertex* next = item.sketch.vertices.data();
    for (const Strip& strip : item.sketch.strips) {
      const std::span<const Vertex> vertices(next, strip.vertices);
      next += strip.vertices;
      const Ground::Area area = Ground::around(vertices);
      size_t at = size_t(ground.last(area));
      while (at < all_.strips.size() && !all_.strips[at].isLike(strip)) ++at;
      if (at == all_.strips.size()) all_.strips.push_back(strip), all_.strips[at].vertices = 0;
      all_.strips[at].vertices += strip.vertices;
      ground.draw(area, int(at));
      pieces.push_back({vertices, at});
    }
  }
  static std::vector<size_t> starts;
  starts.clear();
  size_t total = 0;
  for (const Strip& strip : all_.strips) starts.push_back(total), total += strip.vertices;
  all_.vertices.resize(total);
  for (const Piece& piece : pieces) {
    std::copy(piece.vertices.begin(), piece.vertices.end(), all_.vertices.begin() + ptrdiff_t(starts[piece.strip]));
    starts[piece.strip] += piece.vertices.size();
  }
}

}  // namespace engine
