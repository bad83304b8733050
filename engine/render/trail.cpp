/*
 * Leaves a ribbon of past positions behind an object and draws it. late() ages the points, drops
 * expired ones from the back and puts the object's position in front; draw() joins neighbouring
 * points with quads. enabled() empties the list, so no ribbon stretches from where the object was
 * last active.
 */
#include "engine/render/trail.h"

#include "engine/render/fill.h"

namespace engine {

namespace {

AT_START(registerComponent<Trail>("trail"));

}  // namespace

void Trail::describe(Fields<Trail>& f) { f.also<Renderer>().value(FIELDS(Trail, width, life, colour, time)); }

void Trail::clear() { points_.clear(); }

void Trail::enabled() {
  Renderer::enabled();
  clear();
}

void Trail::late(float) {
  for (Point& point : points_) point.age += stepOf(object(), time);
  while (!points_.empty() && points_.back().age > life) points_.pop_back();
  const vec3 here = object().worldPosition();
  if (!points_.empty() && points_.front().at == here) return;
  if (points_.empty()) changed();
  points_.push_front({here, 0});
}

void Trail::draw(Brush& brush) const {
  constexpr float Dawn = 4;  // points over which it fades in, so that no bright end shows beside what it follows
  if (points_.size() < 2) return;
  brush.again();
  Colour tint = colour;
  const Sprite sprite = take(brush, material(), {}, tint);
  static std::vector<vec2> places;
  places.clear();
  for (const Point& point : points_) places.push_back(inPlane(point.at));
  vec2 side{0}, left{0}, right{0};
  float before = 0;
  for (size_t i = 0; i < points_.size(); ++i) {
    const vec2 at = places[i], along = places[std::min(i + 1, places.size() - 1)] - places[i ? i - 1 : 0];
    // Points that coincide in the plane give no direction, and normalizing zero would give NaN, so
    // the last side stays.
    if (along != vec2(0)) side = glm::normalize(vec2(-along.y, along.x));
    // With width 1 and life 0.3, a point aged 0.15 has share 0.5 and its edges lie 0.25 to either
    // side.
    const float share = points_[i].age / life;
    const vec2 half = side * (width * 0.5f * (1 - share)), nextLeft = at + half, nextRight = at - half;
    if (i > 0) {
      const vec4 on(float(sprite.at.x) + float(sprite.size.x) * before, sprite.at.y,
                    float(sprite.size.x) * (share - before), sprite.size.y);
      Colour dimmed = tint;
      // The first quad gets a quarter of the opacity, the fourth all of it.
      dimmed.a *= (1 - share) * std::min(float(i) / Dawn, 1.f);
      brush.quad(std::array{left, right, nextRight, nextLeft}, on, dimmed);
    }
    left = nextLeft, right = nextRight, before = share;
  }
}

}  // namespace engine
