/*
 * Keeps a sketch of each item shown and joins them into few strips. refresh() works out alpha and
 * the last mask movement for the scopes, redraws items that have changed, and calls gather() if
 * that can alter the screen. gather() merges strips that are alike as far as overlaps allow.
 * beside() reads the same sketches to find the picture and the veil for the margins, so refresh()
 * has to come first.
 */
#include "engine/render/panels.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/packing.hpp>

#include "engine/app/frame.h"
#include "engine/base/guard.h"
#include "engine/render/camera.h"
#include "engine/render/fill.h"
#include "engine/ui/changes.h"

namespace engine {

namespace {

std::array<vec2, 4> cornersOf(const Rect& rect) {
  const auto corners = rect.corners();
  return {corners[0], corners[1], corners[2], corners[3]};
}

Axes axesOf(const Object& object) {
  const vec2 origin = object.toWorld({0, 0, 0});
  return {origin, vec2(object.toWorld({1, 0, 0})) - origin, vec2(object.toWorld({0, 1, 0})) - origin};
}

// For each part of the screen, the last strip drawn there.
class Coverage {
 public:
  struct Area {
    ivec2 from, to;
  };
  static Area around(std::span<const Vertex> vertices) {
    vec2 min = vertices[0].at, max = min;
    for (const Vertex& vertex : vertices) min = glm::min(min, vertex.at), max = glm::max(max, vertex.at);
    // A point at 130 lands in part 2. The 0 must stay the first argument of max(), which returns
    // that one when a comparison with NaN fails.
    const auto part = [](vec2 at) { return glm::min(vec2(Count) - 1.f, glm::max(vec2(0), at / Side)); };  // 0 for NaN
    return {part(min), part(max)};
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
  static constexpr float Side = 60;  // design units; quads outside count in the outermost parts
  int strip_[Count.y][Count.x] = {};
};

// The colour of a plain rectangle as large as the screen; 0 for anything else.
uint32_t veilOf(const Sketch& sketch) {
  constexpr float rounding = 0.01f;
  const std::vector<Vertex>& corners = sketch.vertices;
  if (corners.size() != 4 || sketch.strips[0].kind != Strip::Kind::Plain) return 0;
  if (sketch.strips[0].texture != &whiteTexture()) return 0;
  const vec2 from = corners[0].at - rounding, to = corners[2].at + rounding, screen = toUi(screenSize());
  // Corners 0 and 2 are opposite. In an upright rectangle, corner 1 shares its x with the former
  // and its y with the latter.
  const bool isTurned = corners[1].at.x != corners[0].at.x || corners[1].at.y != corners[2].at.y;
  const bool coversAll = from.x <= 0 && from.y <= 0 && to.x >= screen.x && to.y >= screen.y;
  return !isTurned && coversAll ? corners[0].colour : 0;
}

// The top byte of a packed colour is its alpha, so only a fully opaque veil counts.
bool hidesAll(const Sketch& sketch) { return veilOf(sketch) >> 24 == 255; }

}  // namespace

void sketch(const Showing::Item& item, const Brush::Place& place, Sketch& into) {
  Brush brush(into, place);
  if (const auto* image = dynamic_cast<const Image*>(item.component)) {
    fill(brush, image->material(),
         {image->picture(), image->object().rect()->area(), image->colour, image->mode, image->fill});
  } else {
    guarded([&] { item.visual->draw(brush); });
  }
}

bool liesInArena(const Canvas* canvas) {
  // A nested canvas belongs to the arena as soon as one of the canvases around it is in the world.
  while (canvas && !canvas->world) {
    const Object* above = canvas->object().parent();
    canvas = above ? above->above<Canvas>() : nullptr;
  }
  return canvas != nullptr;
}

bool Panels::refresh() {
  // Sketches that move by themselves are drawn again even if no change was counted.
  if (changes.last == at_ && !moves_) return false;
  const Showing& shown = showing();
  bool changed = order_ != changes.order;
  if (changed) {
    order_ = changes.order;
    // From here on, items_[i] belongs to shown.items[i]; the loops below rely on that.
    items_.assign(shown.items.size(), {});
    for (size_t i = 0; i < items_.size(); ++i) {
      items_[i].inArena = liesInArena(shown.items[i].canvas);
      const auto* image = dynamic_cast<const Image*>(shown.items[i].component);
      items_[i].around = image ? &image->around : nullptr;
    }
  }
  scopes_.clear();
  for (const Showing::Scope& scope : shown.scopes) {
    // An outer scope must be listed before its inner ones, as its entry is read here. Alphas
    // multiply: 0.5 inside 0.5 gives 0.25.
    Scope own = scope.outer < 0 ? Scope{1, 0} : scopes_[size_t(scope.outer)];
    if (scope.group) own.alpha *= scope.group->alpha;
    if (scope.mask) scope.mask->corners(), own.moved = std::max(own.moved, scope.mask->lastMove());
    scopes_.push_back(own);
  }
  moves_ = false;
  for (size_t i = 0; i < items_.size(); ++i) {
    if (items_[i].inArena) continue;
    // refresh() stands first so that hidden items stay up to date too, but those before first_
    // cause no gather(). If the item at first_ stops hiding them, its own change does.
    changed |= refresh(items_[i], shown.items[i]) && i >= first_;
    moves_ |= items_[i].sketch.moves;
  }
  at_ = changes.last;
  if (changed) gather();
  return changed;
}

Panels::Beside Panels::beside() const {
  Beside all;
  const auto dim = [&all](vec4 veil) {
    constexpr float Darkest = 0.88f;  // so that pictures shine through opaque veils
    constexpr float Bright = 0.4f;    // flashes stay on the screen
    if (std::max(veil.r, veil.g) > Bright * veil.a) return;
    veil *= std::min(Darkest / veil.a, 1.f);
    // Lays this veil over the earlier ones: an alpha of 0.5 over 0.5 gives 0.5 + 0.5 * 0.5 = 0.75.
    all.veil = veil + all.veil * (1 - veil.a);
  };
  if (const Camera* eye = camera()) {
    constexpr vec4 Night{0.04f, 0.05f, 0.13f, 1};
    all.picture = eye->around;
    dim(Night * eye->dark);
  }
  for (const Item& item : items_) {
    if (item.around && !(*item.around)->empty() && item.alpha > 0) {
      // A picture further in front also drops the veils behind it, so only later items can dim it.
      all = {**item.around, vec4(0)};
    } else if (const uint32_t colour = veilOf(item.sketch)) {
      dim(glm::unpackUnorm4x8(colour));
    }
  }
  return all;
}

bool Panels::refresh(Item& item, const Showing::Item& shown) {
  const Scope scope = shown.scope < 0 ? Scope{1, 0} : scopes_[size_t(shown.scope)];
  const Object& object = shown.component->object();
  const Rect* rect = object.rect();
  const uint64_t changed = std::max({shown.visual->lastChange(), rect ? rect->lastMove() : 0, scope.moved});
  // Alpha is compared by value, since the stamps above don't include changes of a group's alpha.
  if (item.at >= changed && item.alpha == scope.alpha && !item.sketch.moves) return false;
  const bool blank = item.sketch.vertices.empty();
  item.sketch.clear();
  item.alpha = scope.alpha;
  item.at = changes.last;
  if (scope.alpha > 0) {
    sketch(shown, {axesOf(object), scope.alpha, PixelsPerUnit, now().realTime}, item.sketch);
    const Showing& all = showing();
    for (int outer = shown.scope; outer >= 0; outer = all.scopes[size_t(outer)].outer) {
      if (const Rect* mask = all.scopes[size_t(outer)].mask) item.sketch.clip(cornersOf(*mask));
    }
    if (!rect) item.sketch.moves = true;  // without a rectangle, its movements aren't tracked
  }
  // An item that was empty and still is needs no new gather().
  return !blank || !item.sketch.vertices.empty();
}

void Panels::gather() {
  struct Piece {
    std::span<const Vertex> vertices;
    size_t strip;
  };
  // Static to reuse its memory. The spans point into the items' sketches, so they hold only until
  // one of those is drawn again.
  static std::vector<Piece> pieces;
  pieces.clear();
  all_.clear();
  Coverage coverage;
  first_ = 0;
  // Ends at the last item that hides all, or at 0 without one; nothing behind it is gathered.
  for (size_t i = 0; i < items_.size(); ++i) first_ = hidesAll(items_[i].sketch) ? i : first_;
  for (const Item& item : std::span(items_).subspan(first_)) {
    const Vertex* next = item.sketch.vertices.data();
    for (const Strip& strip : item.sketch.strips) {
      const std::span<const Vertex> vertices(next, strip.vertices);
      next += strip.vertices;
      const Coverage::Area area = Coverage::around(vertices);
      // Joining a strip before the last one drawn in this area would put the quads behind what
      // they should cover, so the search starts there. Two like icons with a like label each, well
      // apart, make two strips instead of four: the second icon joins strip 0 and its label strip
      // 1.
      size_t at = size_t(coverage.last(area));
      while (at < all_.strips.size() && !all_.strips[at].isLike(strip)) ++at;
      if (at == all_.strips.size()) all_.strips.push_back(strip), all_.strips[at].vertices = 0;
      all_.strips[at].vertices += strip.vertices;
      coverage.draw(area, int(at));
      pieces.push_back({vertices, at});
    }
  }
  static std::vector<size_t> starts;
  starts.clear();
  size_t total = 0;
  // Strips of 8, 4 and 12 vertices start at 0, 8 and 12.
  for (const Strip& strip : all_.strips) starts.push_back(total), total += strip.vertices;
  all_.vertices.resize(total);
  for (const Piece& piece : pieces) {
    std::copy(piece.vertices.begin(), piece.vertices.end(), all_.vertices.begin() + ptrdiff_t(starts[piece.strip]));
    // The start moves on, so that the pieces of a strip follow each other in drawing order.
    starts[piece.strip] += piece.vertices.size();
  }
}

}  // namespace engine
