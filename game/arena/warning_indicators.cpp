/*
 * Sets the size, duration and colours of marks on the ground. The circles set up their particles
 * once and let them play. The box is driven by frame(): PlayChargeAnimation() starts Charge, which
 * grows it through SetSize(), then comes Finish with its red flash if wanted, then Idle.
 * setColours() starts from the colours that created() stored, so these must be read before
 * anything tints the sprites.
 */
#include "game/arena/warning_indicators.h"

#include <algorithm>

namespace game {

namespace {

AT_START(registerComponent<MonoWarningIndicatorBox>("MonoWarningIndicatorBox") &&
         registerComponent<MonoWarningIndicatorCircle>("MonoWarningIndicatorCircle") &&
         registerComponent<MonoWarningIndicatorHollowCircle>("MonoWarningIndicatorHollowCircle"));

constexpr float FinishTime = 0.3f, ReddenTime = 0.1f, WidthOffset = 0.15f;

void playOne(Particles& circle, float size, float time) {
  circle.size = size, circle.life = time;
  circle.clear();
  circle.play();
}

}  // namespace

void MonoWarningIndicatorBox::describe(Fields<MonoWarningIndicatorBox>& f) {
  f.need(FIELDS(MonoWarningIndicatorBox, SpriteRenderers))
      .maybe(FIELDS(MonoWarningIndicatorBox, Arrows, Inside, Rims, Head));
}

void MonoWarningIndicatorBox::created() {
  // setColours() walks the four lists in this same order with one running index, so both loops
  // must change together.
  for (const auto* sprites : {&SpriteRenderers, &Arrows, &Inside, &Rims}) {
    for (const auto& sprite : *sprites) colours_.push_back(sprite->colour);
  }
}

void MonoWarningIndicatorBox::PlayChargeAnimation(vec2 startSize, vec2 finishSize, float time, bool useFinishFade) {
  startSize_ = startSize, finishSize_ = finishSize;
  useFinishFade_ = useFinishFade;
  // The fade is part of the given time: of 1 second, 0.7 are for growing and 0.3 for the finish. A
  // time below 0.3 gives a negative value, which frame() treats as fully grown at once.
  chargeTime_ = useFinishFade ? time - FinishTime : time;
  timer_ = 0;
  // An earlier finish leaves the sprites at alpha 0, so their colours are restored first.
  setColours(0, 1);
  for (const auto& sprite : Rims) sprite->drawn = finishSize + vec2(WidthOffset, 0);
  SetSize(startSize);
  state_ = State::Charge;
}

void MonoWarningIndicatorBox::SetSize(vec2 size) {
  constexpr float tip = 0.25f;
  for (const auto& sprite : SpriteRenderers) sprite->drawn = vec2(size.x + WidthOffset, size.y);
  for (const auto& sprite : Arrows) sprite->drawn = vec2(sprite->drawn->x, std::max(size.y - tip, 0.f));
  for (const auto& sprite : Inside) {  // keeps the distance from all edges that it has from the lower one
    const float rim = sprite->object().position().z;
    // With a rim of 0.2, a size of 2 by 5 gives 1.75 by 4.6, as the width includes WidthOffset.
    // Small sizes stop at 0.
    sprite->drawn = glm::max(vec2(size.x + WidthOffset, size.y) - 2 * rim, vec2(0));
  }
  if (Head) Head->setPosition({0, Head->position().y, size.y});
}

void MonoWarningIndicatorBox::SetRotation(float angle) { object().setEuler({0, angle, 0}); }

void MonoWarningIndicatorBox::setColours(float red, float alpha) {
  size_t i = 0;
  for (const auto* sprites : {&SpriteRenderers, &Arrows, &Inside, &Rims}) {
    for (const auto& sprite : *sprites) {
      const Colour usual = colours_[i++];
      sprite->colour = Colour{usual.r + (1 - usual.r) * red, usual.g * (1 - red), usual.b * (1 - red), usual.a * alpha};
    }
  }
}

void MonoWarningIndicatorBox::frame(float dt) {
  if (state_ == State::Idle) return;
  timer_ += dt;
  if (state_ == State::Charge) {
    const float t = chargeTime_ > 0 ? std::clamp(timer_ / chargeTime_, 0.f, 1.f) : 1;
    SetSize(startSize_ + (finishSize_ - startSize_) * t);
    if (t < 1) return;
    state_ = useFinishFade_ ? State::Finish : State::Idle;
    timer_ = 0;
  } else {
    // Red is full after 0.1 seconds, then red and opacity fall together: at 0.2 seconds both are
    // 0.5, at 0.3 both are 0.
    const float faded = std::clamp((timer_ - ReddenTime) / (FinishTime - ReddenTime), 0.f, 1.f);
    setColours(std::min(timer_ / ReddenTime, 1.f) * (1 - faded), 1 - faded);
    if (timer_ >= FinishTime) state_ = State::Idle;
  }
}

void MonoWarningIndicatorCircle::describe(Fields<MonoWarningIndicatorCircle>& f) {
  f.need(FIELDS(MonoWarningIndicatorCircle, ParticleSystems));
}

void MonoWarningIndicatorCircle::Play(float radius, float time) {
  for (const auto& circle : ParticleSystems) playOne(*circle.get(), radius * 1.5f * 2, time);
}

void MonoWarningIndicatorHollowCircle::describe(Fields<MonoWarningIndicatorHollowCircle>& f) {
  f.need(FIELDS(MonoWarningIndicatorHollowCircle, CircleIn, CircleOut));
}

void MonoWarningIndicatorHollowCircle::Play(float radius, float size, float time) {
  constexpr float inNormalSize = 3, outNormalSize = 1.6f;  // of the picture, for a circle of one unit
  playOne(*CircleIn.get(), (2 * radius - size / 2) * inNormalSize, time);
  playOne(*CircleOut.get(), (2 * radius + size / 2) * outNormalSize, time);
}

}  // namespace game
