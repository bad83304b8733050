/*
 * Runs a particle emitter on one clock, age_, that starts at zero with each restart(). Every frame
 * late() calls step(), which bears what has come due and drops what has expired; draw() then
 * derives place, turn, size and alpha from the time since birth. The public controls reach the
 * emitters below through all().
 */
#include "engine/render/particles.h"

#include <algorithm>
#include <glm/trigonometric.hpp>

#include "engine/render/fill.h"

namespace engine {

namespace {

constexpr size_t Most = 1000;  // for each object

AT_START(registerComponent<Particles>("particles"));

vec2 heading(float degrees) {
  const float angle = glm::radians(degrees);
  return {std::sin(angle), std::cos(angle)};
}

float factor(const Curve& curve, float share) { return curve.keys.empty() ? 1 : curve.at(share); }

}  // namespace

// Leaves the range as it was if neither form fits. The larger number belongs second, since
// restart() takes life.most for the longest life.
bool readValue(std::string_view text, Range& range) {
  float one;
  vec2 two;
  if (readValue(text, one)) {
    range = one;
  } else if (readValue(text, two)) {
    range = {two.x, two.y};
  } else {
    return false;
  }
  return true;
}

void Particles::describe(Fields<Particles>& f) {
  f.also<Renderer>()
      .value(FIELDS(Particles, colour, burst, rate, lasts, warm, life, speed, size, angle, turn, spin, around, pull,
                    grow, fade, time))
      .value("sprite", &Particles::picture_);
}

void Particles::play() {
  all([](Particles& one) { one.restart(); });
}
void Particles::stop() {
  all([](Particles& one) { one.gives_ = false; });
}
// Doesn't touch gives_, so an emitter that is still giving goes on with new particles.
void Particles::clear() {
  all([](Particles& one) { one.ones_.clear(), one.changed(); });
}
void Particles::enabled() {
  Renderer::enabled();
  ones_.clear();
  chance_ = Random(age());
  restart();
}

void Particles::restart() {
  gives_ = true;
  age_ = next_ = 0;
  for (int i = 0; i < burst; ++i) bear();
  // Starts the births one longest life in the past; step(0) then bears them and drops those
  // already over. With rate 20 and life.most 0.6 they are born at −0.6, −0.55 and so on up to 0.
  if (warm) next_ = -life.most;
  step(0);
}

void Particles::late(float) { step(stepOf(object(), time)); }

void Particles::step(float seconds) {
  age_ += seconds;
  // Each birth keeps its own due time, not that of the frame: at rate 20, a first step of 0.12 s
  // bears at 0, 0.05 and 0.1.
  for (; gives_ && rate > 0 && next_ <= age_; next_ += 1 / rate) bear();
  std::erase_if(ones_, [&](const One& one) { return one.born + one.life <= age_; });
  if (rate <= 0 || (lasts > 0 && age_ >= lasts)) gives_ = false;
}

void Particles::bear() {
  if (ones_.size() >= Most) return;
  // draw() returns before again() when there are no particles, so the first one has to announce
  // the change.
  if (ones_.empty()) changed();
  const auto between = [&](Range range) { return chance_.range(range.least, range.most); };
  ones_.push_back({.born = next_,
                   .life = between(life),
                   .size = between(size),
                   .turn = between(turn),
                   .spin = between(spin),
                   .from = chance_.inDisc() * around,
                   .speed = heading(between(angle)) * between(speed)});
}

void Particles::draw(Brush& brush) const {
  if (ones_.empty()) return;
  brush.again();
  Colour tint = colour;
  const Sprite sprite = take(brush, material(), picture_, tint);
  // margin.y counts from the top but the quad from the bottom: with whole 40 × 20, margin (4, 2)
  // and size 30 × 10, the lower margin is 8, from is (−0.8, −0.1) and to is (0.7, 0.4).
  const vec2 whole = sprite.whole, margin{sprite.margin.x, whole.y - float(sprite.margin.y + sprite.size.y)};
  const vec2 from = margin / whole.y - vec2(whole.x / whole.y, 1) * 0.5f, to = from + vec2(sprite.size) / whole.y;
  const vec4 on(sprite.at, sprite.size);
  for (const One& one : ones_) {
    const float age = age_ - one.born, share = age / one.life;
    const vec2 place = one.from + one.speed * age + pull * (age * age * 0.5f);
    const vec2 up = heading(one.turn + one.spin * age) * (one.size * factor(grow, share)), right{up.y, -up.x};
    Colour dimmed = tint;
    dimmed.a *= factor(fade, share);
    brush.quad(std::array{place + right * from.x + up * from.y, place + right * from.x + up * to.y,
                          place + right * to.x + up * to.y, place + right * to.x + up * from.y},
               on, dimmed);
  }
}

}  // namespace engine
