/*
 * Composes the picture of the arena from above out of single pieces and crowds of instances.
 * refresh() collects and sorts the pieces, sketches each into one_, drops those outside the lens
 * and records steps: ranges of strips or of instances in drawing order. draw() then sends the
 * buffers and replays the steps, so refresh() must come first and crowds must not change in
 * between. At the end of a frame step() notes where things are, and seenAt() uses that to place
 * them in pictures between frames.
 */
#include "engine/render/arena.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/app/frame.h"
#include "engine/base/guard.h"
#include "engine/render/panels.h"
#include "engine/render/picture.h"
#include "engine/render/renderer.h"

namespace engine {

namespace {

vec2 onGround(vec3 world) { return {world.x, world.z}; }

// A thing of the arena lies flat on the ground; a thing on a canvas there lies in that canvas.
Axes axesOf(const Object& object, bool onCanvas) {
  // The origin is subtracted from the images of the unit vectors, so that the axes hold only
  // rotation and scale, not the position.
  const vec2 origin = onGround(object.toWorld({0, 0, 0}));
  const vec3 up = onCanvas ? vec3(0, 1, 0) : vec3(0, 0, 1);
  return {origin, onGround(object.toWorld({1, 0, 0})) - origin, onGround(object.toWorld(up)) - origin};
}

// The ground below the hero doesn't move with its object.
bool staysBehind(const Component& one) {
  const auto* mesh = dynamic_cast<const MeshRenderer*>(&one);
  return mesh && mesh->material() && mesh->material()->way->name == "ground";
}

AT_START(fill(Step::EndOfFrame, [](float) { arena().step(); }));

}  // namespace

Arena& arena() {
  static Arena& only = *new Arena;  // never destroyed, since its buffers are on the graphics card
  return only;
}

// Idle until refresh() has run once. The slot index and age noted here are the key with which
// seenAt() asks for the position again.
void Arena::step() {
  if (!isWatched_) return;
  ways_.begin();
  const auto add = [this](const Component& one) {
    ways_.add(one.slot().index, one.age(), onGround(one.object().worldPosition()));
  };
  if (const Camera* eye = camera()) add(*eye);
  for (const Renderer* one : renderers()) add(*one);
  findLying();
  for (const Showing::Item* one : lying_) add(*one->component);
}

vec2 Arena::seenAt(const Component& one) const {
  const vec2 at = onGround(one.object().worldPosition());
  return pictureShare == 1 || staysBehind(one) ? at : ways_.seen(one.slot().index, one.age(), at);
}

void Arena::refresh(const Camera& camera) {
  isWatched_ = true;
  crowds.clear();
  guarded([] { onPicture(); });
  collect();
  all_.clear();
  steps_.clear();
  crowd_ = instance_ = 0;
  const vec2 half = camera.half(), middle = seenAt(camera);
  // Maps the ground to -1 … 1: with a half size of 8 and the middle at 20, x = 24 becomes 24 / 8 -
  // 20 / 8 = 0.5.
  lens_ = {1.f / half, -middle / half};
  for (const Piece& piece : pieces_) {
    one_.clear();
    sketch(piece.item);
    if (!isSeen()) continue;
    // Crowds rank as order 0 and mix with its pieces by height. A piece of negative order draws no
    // crowd first, so it lies below them all; a higher order or the UI layer comes after every
    // crowd.
    if (piece.above || piece.order > 0) {
      drawCrowdsBelow(INFINITY);
    } else if (piece.order == 0) {
      drawCrowdsBelow(piece.y);
    }
    addOne();
  }
  drawCrowdsBelow(INFINITY);
}

// The list holds pointers to the items of showing(), so it is rebuilt whenever the order number
// changes, and reused otherwise.
void Arena::findLying() {
  if (order_ == changes.order) return;
  lying_.clear();
  for (const Showing::Item& item : showing().items) {
    if (liesInArena(item.canvas)) lying_.push_back(&item);
  }
  order_ = changes.order;
}

void Arena::collect() {
  pieces_.clear();
  for (Renderer* one : renderers()) {
    if (one->object().above<Canvas>()) continue;
    // With no canvas and scope -1, sketch() uses a scale of 1 and looks for no masks.
    pieces_.push_back({one->layer == "UI", one->order, one->object().worldPosition().y, {one, one, nullptr, -1}});
  }
  findLying();
  for (const Showing::Item* item : lying_) {
    const Visual::Level level =
        item->visual->ownLevel().value_or(Visual::Level{item->canvas->layer, item->canvas->order});
    // Everything on a flat canvas has one height; rounding removes tiny differences that its rotation causes.
    const float height = std::round(item->component->object().worldPosition().y * 64) / 64;
    pieces_.push_back({level.layer == "UI", level.order, height, *item});
  }
  // Stable, so pieces equal in layer, order and height keep the order in which they were
  // collected, renderers before lying items, and don't flicker.
  std::ranges::stable_sort(pieces_, {}, [](const Piece& one) { return std::tuple(one.above, one.order, one.y); });
}

// An invisible item adds nothing to one_, and isSeen() then rejects it.
void Arena::sketch(const Showing::Item& item) {
  const Showing& all = showing();
  const float alpha = all.alpha(item.scope);
  if (alpha <= 0) return;
  Axes axes = axesOf(item.component->object(), item.canvas != nullptr);
  // The way from the true place to the seen one. The masks below move by it too, otherwise they
  // would cut a moving item at the wrong place.
  const vec2 glide = seenAt(*item.component) - axes.origin;
  axes.origin += glide;
  engine::sketch(item, {axes, alpha, item.canvas ? PixelsPerUnit : 1, now().time}, one_);
  for (int outer = item.scope; outer >= 0; outer = all.scopes[size_t(outer)].outer) {
    const Rect* mask = all.scopes[size_t(outer)].mask;
    if (!mask) continue;
    const auto standing = mask->corners();
    std::array<vec2, 4> corners;
    for (size_t i = 0; i < corners.size(); ++i) corners[i] = onGround(standing[i]) + glide;
    one_.clip(corners);
  }
}

// Tests the box around all vertices, so a piece may pass though only its empty corner is in view.
// Without vertices min stays infinite and fails the first comparison.
bool Arena::isSeen() const {
  vec2 min(INFINITY), max(-INFINITY);
  for (const Vertex& vertex : one_.vertices) min = glm::min(min, vertex.at), max = glm::max(max, vertex.at);
  min = min * lens_.scale + lens_.shift, max = max * lens_.scale + lens_.shift;
  return min.x < 1 && min.y < 1 && max.x > -1 && max.y > -1;  // false if it is empty
}

// Continues the last step unless a crowd came in between, and merges neighbouring strips that are
// alike to save draw calls. The first strip of a new step is never merged, since the strip before
// it belongs to an earlier step.
void Arena::addOne() {
  const bool goesOn = !steps_.empty() && !steps_.back().crowd;
  if (!goesOn) steps_.push_back({nullptr, all_.strips.size(), 0});
  bool joins = goesOn;
  for (const Strip& strip : one_.strips) {
    if (joins && all_.strips.back().isLike(strip)) {
      all_.strips.back().vertices += strip.vertices;
    } else {
      all_.strips.push_back(strip);
    }
    joins = true;
  }
  all_.vertices.insert(all_.vertices.end(), one_.vertices.begin(), one_.vertices.end());
  steps_.back().to = all_.strips.size();
}

// Goes on where the last call stopped. Instances must be sorted by rising y for the binary search:
// with heights 1, 2, 4, 6 and y = 4 it records 0 to 3, and a later call with INFINITY records 3 to
// 4. A crowd with instances left holds back the crowds after it.
void Arena::drawCrowdsBelow(float y) {
  for (; crowd_ < crowds.size(); ++crowd_, instance_ = 0) {
    const auto& instances = crowds[crowd_].instances;
    const auto rest = instances.subspan(instance_);
    const auto end = std::partition_point(rest.begin(), rest.end(), [&](const Instance& one) { return one.at.y <= y; });
    const size_t from = std::exchange(instance_, instance_ + size_t(end - rest.begin()));
    if (from < instance_) steps_.push_back({&crowds[crowd_], from, instance_});
    if (instance_ < instances.size()) return;
  }
}

// A crowd split by pieces at heights between its instances counts once for each part.
size_t Arena::crowdCalls() const {
  return size_t(std::ranges::count_if(steps_, [](const Step& step) { return step.crowd != nullptr; }));
}

void Arena::draw() {
  // Everything is sent once before the first draw, as the steps only name ranges within these
  // buffers.
  stream_.send(all_);
  for (const Crowd& crowd : crowds) crowd.batch->send(crowd.instances);
  for (const Step& step : steps_) {
    if (step.crowd) {
      step.crowd->batch->drawSent(lens_, step.from, step.to);
    } else {
      stream_.draw(lens_, step.from, step.to);
    }
  }
}

}  // namespace engine
