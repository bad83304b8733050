// One value on its way to another. It does nothing until it is in a Sequence (sequence.h), and looks where the value
// stands when its time comes.
//
//   sequence().append(moveAnchoredX(icon, 40, 0.3f).ease(Ease::OutBack)).join(fade(icon, 1, 0.1f));
//
// What it moves may go meanwhile: then it writes nothing.
#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <variant>

#include "engine/anim/ease.h"
#include "engine/base/curve.h"
#include "engine/base/delegate.h"
#include "engine/base/maths.h"
#include "engine/ui/graphic.h"

namespace engine {

class Tween {
 public:
  using Write = std::function<void(float share, bool starts)>;  // starts: this is the place to count from
  Tween(float seconds, Write write) : seconds_(std::max(seconds, 0.f)), write_(std::move(write)) {}

  Tween& ease(Ease way) { return way_ = way, *this; }
  Tween& ease(Curve way) { return way_ = std::move(way), *this; }  // shares of the way by shares of the time
  Tween& onStep(Delegate<> call) { return step_ = std::move(call), *this; }

  // For the sequence.
  float seconds() const { return seconds_; }
  void begin() const { write_(0, true); }
  void show(float time) const;  // at that share of its length

 private:
  float seconds_;
  Write write_;
  std::variant<Ease, Curve> way_ = UsualEase;
  Delegate<> step_;
};

template <class V>
Tween tween(std::type_identity_t<std::function<V()>> get, std::type_identity_t<std::function<void(V)>> set, V to,
            float seconds) {
  return {seconds, [get = std::move(get), set = std::move(set), to, from = V()](float share, bool starts) mutable {
            if (starts) from = get();
            set(between(from, to, share));
          }};
}

Tween moveAnchored(Ref<Rect> rect, vec2 to, float seconds);
Tween moveAnchoredX(Ref<Rect> rect, float to, float seconds);
Tween moveAnchoredY(Ref<Rect> rect, float to, float seconds);
Tween sizeTo(Ref<Rect> rect, vec2 to, float seconds);  // what Rect::sizeDelta() is
Tween moveLocal(Ref<Object> object, vec3 to, float seconds);
Tween moveWorld(Ref<Object> object, vec3 to, float seconds);
Tween scaleTo(Ref<Object> object, float to, float seconds);
Tween turnZ(Ref<Object> object, float degrees, float seconds);     // the shorter way round
Tween fade(Ref<Component> component, float alpha, float seconds);  // a group, or whatever has a colour
Tween colourTo(Ref<Graphic> graphic, Colour to, float seconds);
Tween propertyTo(Ref<Component> component, std::string name, float to, float seconds);  // of its material

}  // namespace engine
