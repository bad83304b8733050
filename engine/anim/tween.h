// Changes one value over time. A tween does nothing until it is in a Sequence (sequence.h). It starts from the value
// that it finds when its time comes.
//
//   sequence().append(moveAnchoredX(icon, 40, 0.3f).ease(Ease::OutBack)).join(fade(icon, 1, 0.1f));
//
// If its target is destroyed meanwhile, it writes nothing.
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
  using Write = std::function<void(float share, bool starts)>;  // starts: take the current value as the start
  Tween(float seconds, Write write) : seconds_(std::max(seconds, 0.f)), write_(std::move(write)) {}

  Tween& ease(Ease way) { return way_ = way, *this; }
  Tween& ease(Curve way) { return way_ = std::move(way), *this; }  // a curve of the way over the time, both 0 … 1
  Tween& onStep(Delegate<> call) { return step_ = std::move(call), *this; }

  // For the sequence.
  float seconds() const { return seconds_; }
  void begin() const { write_(0, true); }
  void show(float time) const;  // time: 0 … 1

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
Tween sizeTo(Ref<Rect> rect, vec2 to, float seconds);  // changes Rect::sizeDelta()
Tween moveLocal(Ref<Object> object, vec3 to, float seconds);
Tween moveWorld(Ref<Object> object, vec3 to, float seconds);
Tween scaleTo(Ref<Object> object, float to, float seconds);
Tween turnZ(Ref<Object> object, float degrees, float seconds);     // the shorter way round
Tween fade(Ref<Component> component, float alpha, float seconds);  // a group, or anything with a colour
Tween colourTo(Ref<Graphic> graphic, Colour to, float seconds);
Tween propertyTo(Ref<Component> component, std::string name, float to, float seconds);  // a property of its material

}  // namespace engine
