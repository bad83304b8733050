/*
 * Makes tweens for common properties of rects, objects and components. Each factory gives a getter
 * and a setter to of(), whose closures test the reference at every call. After the target is
 * destroyed, reading gives a default value and writing does nothing.
 */
#include "engine/anim/tween.h"

#include "engine/anim/dial.h"
#include "engine/base/log.h"

namespace engine {

namespace {

// A tween of something that may be destroyed. `get` and `set` take the object.
template <class T, class V, class Get, class Set>
Tween of(Ref<T> thing, V to, float seconds, Get get, Set set) {
  return tween<V>([=] { return thing ? get(*thing) : V(); },
                  [=](V value) {
                    if (thing) set(*thing, value);
                  },
                  to, seconds);
}

}  // namespace

// Maps the time through the curve or the ease and writes the value, then makes the step call,
// which thus finds the new value in place.
void Tween::show(float time) const {
  const auto* curve = std::get_if<Curve>(&way_);
  write_(curve ? curve->at(time) : eased(std::get<Ease>(way_), time), false);
  step_();
}

Tween moveAnchored(Ref<Rect> rect, vec2 to, float seconds) {
  return of(rect, to, seconds, std::mem_fn(&Rect::anchored), std::mem_fn(&Rect::setAnchored));
}
Tween moveAnchoredX(Ref<Rect> rect, float to, float seconds) {
  return of(
      rect, to, seconds, [](Rect& one) { return one.anchored().x; }, std::mem_fn(&Rect::setAnchoredX));
}
Tween moveAnchoredY(Ref<Rect> rect, float to, float seconds) {
  return of(
      rect, to, seconds, [](Rect& one) { return one.anchored().y; }, std::mem_fn(&Rect::setAnchoredY));
}
Tween sizeTo(Ref<Rect> rect, vec2 to, float seconds) {
  return of(rect, to, seconds, std::mem_fn(&Rect::sizeDelta), std::mem_fn(&Rect::setSizeDelta));
}

Tween moveLocal(Ref<Object> object, vec3 to, float seconds) {
  return of(object, to, seconds, std::mem_fn(&Object::position), std::mem_fn(&Object::setPosition));
}
Tween moveWorld(Ref<Object> object, vec3 to, float seconds) {
  return of(object, to, seconds, std::mem_fn(&Object::worldPosition), std::mem_fn(&Object::setWorldPosition));
}
Tween scaleTo(Ref<Object> object, float to, float seconds) {
  return of(object, vec3(to), seconds, std::mem_fn(&Object::scale), std::mem_fn(&Object::setScale));
}
Tween turnZ(Ref<Object> object, float degrees, float seconds) {
  // Starts from the equal angle nearest to the target: from 350 to 10 it begins at 10 +
  // remainder(340, 360) = -10 and turns by 20 degrees, not 340. The setter puts the x and y angles
  // to 0.
  const auto nearest = [=](Object& one) { return degrees + std::remainder(turnOf(one) - degrees, 360.f); };
  return of(object, degrees, seconds, nearest, [](Object& one, float turn) { one.setEuler({0, 0, turn}); });
}

Tween fade(Ref<Component> component, float alpha, float seconds) {
  // Prefers a field of its own for alpha, otherwise takes the fourth number of "colour". The field
  // is looked up once, here; with neither, the tween runs but changes nothing.
  const Field* field = component ? component->kind().field("alpha") : nullptr;
  const int part = field ? 0 : 3;
  if (!field && component) field = component->kind().field("colour");
  if (!field && component) reportOnce(Severity::Warning, component->kind().name + " has no alpha");
  const auto get = [=](Component& one) { return field ? field->numbers(one)[part] : 0; };
  return of(component, alpha, seconds, get, [=](Component& one, float value) {
    if (!field) return;
    // Read again at each step, so that changes to the other numbers meanwhile are kept.
    vec4 numbers = field->numbers(one);
    numbers[part] = value;
    field->setNumbers(one, numbers);
  });
}

Tween colourTo(Ref<Graphic> graphic, Colour to, float seconds) {
  return of(
      graphic, to, seconds, [](Graphic& one) -> Colour { return one.colour; },
      [](Graphic& one, Colour value) { one.colour = value; });
}
Tween propertyTo(Ref<Component> component, std::string name, float to, float seconds) {
  const auto get = [=](Component& one) {
    const auto* visual = dynamic_cast<Visual*>(&one);
    // Without a usable number the tween starts from 0. A component that isn't a Visual is never
    // written to.
    const auto value = alike(visual ? visual->get(name) : Property(), 0.f);
    return value ? std::get<float>(*value) : 0;
  };
  return of(component, to, seconds, get, [=](Component& one, float value) {
    if (auto* visual = dynamic_cast<Visual*>(&one)) visual->set(name, value);
  });
}

}  // namespace engine
