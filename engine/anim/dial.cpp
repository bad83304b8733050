/*
 * Looks up a value of an object by name and wraps it as two functions that read and write it as a
 * vec4, so positions, colours and material properties can be driven alike. findDial tries the
 * fixed names first, then material properties, then component fields. The helpers return an empty
 * Dial for "not here", which lets the search go on to the next component.
 */
#include "engine/anim/dial.h"

#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/ui/graphic.h"

namespace engine {

namespace {

template <class T, class Get, class Set>
Dial dial(T& thing, Get get, Set set) {
  return {[thing = Ref<T>(&thing), get] { return thing ? toNumbers(get(*thing)) : vec4(0); },
          [thing = Ref<T>(&thing), set](const vec4& numbers) {
            if (thing) set(*thing, numbers);
          }};
}

Dial place(Object& object) {
  if (Rect* rect = object.rect()) return dial(*rect, std::mem_fn(&Rect::anchored), std::mem_fn(&Rect::setAnchored));
  return dial(object, std::mem_fn(&Object::position), std::mem_fn(&Object::setPosition));
}

// An offset from the position that others set. If the object isn't where the last shift left it, others have moved it,
// and that is its new position.
Dial shift(Object& object) {
  // Both functions, and copies of the Dial, share this. NAN equals nothing, so the first set takes
  // the current position as home. From 10, a shift of 5 gives 15; a shift of 8 then still finds
  // 15, gets home as 10 and gives 18. Had others moved the object to 100, it would give 108.
  struct Shift {
    vec4 by{0}, left{NAN};
  };
  const auto kept = std::make_shared<Shift>();
  return {[kept] { return kept->by; },
          [kept, where = place(object)](const vec4& numbers) {
            // The comparison is exact, so `left` is read back after setting instead of computed:
            // the setter may keep fewer than four numbers.
            const vec4 now = where.get(), home = now == kept->left ? now - kept->by : now;
            where.set(home + numbers);
            *kept = {numbers, where.get()};
          }};
}

Dial fieldOf(Component& component, std::string_view name) {
  const Field* field = component.kind().field(name);
  if (!field || !field->hasNumbers()) return {};
  return dial(
      component, [field](const Component& one) { return field->numbers(one); },
      [field](const Component& one, const vec4& numbers) { field->setNumbers(one, numbers); });
}

template <class Find>
Dial first(const Object& object, Find find) {  // from the first component that has it
  for (Component* one = object.first(); one; one = one->next()) {
    if (Dial found = find(*one)) return found;
  }
  return {};
}

// ---- materials

vec4 numbersOf(const Property& property) {
  vec4 numbers{0};
  std::visit(
      [&](const auto& value) {
        if constexpr (requires { toNumbers(value); }) numbers = toNumbers(value);
      },
      property);
  return numbers;
}

void turn(Visual& visual, std::string_view name, const vec4& numbers) {
  // The current value decides the type. The numbers are written into it, and a type that
  // fromNumbers can't fill goes back unchanged.
  Property property = visual.get(name);
  std::visit(
      [&](auto& value) {
        if constexpr (requires { fromNumbers(numbers, value); }) fromNumbers(numbers, value);
      },
      property);
  visual.set(name, property);
}

Dial propertyOf(Component& component, std::string name) {
  Visual* visual = component.kind().visual ? component.kind().visual(component) : nullptr;
  if (!visual || !visual->material() || visual->material()->way->property(name) < 0) return {};
  const auto visualOf = [](Component& one) -> Visual& { return *one.kind().visual(one); };
  return dial(
      component, [=](Component& one) { return numbersOf(visualOf(one).get(name)); },
      [=](Component& one, const vec4& numbers) { turn(visualOf(one), name, numbers); });
}

Dial alphaOf(Component& component) {
  if (Dial alpha = fieldOf(component, "alpha")) return alpha;
  // Without an alpha field, the colour's fourth number serves. Setting reads the colour anew, so
  // changes to its other three numbers in the meantime survive.
  const Dial colour = fieldOf(component, "colour");
  if (!colour) return {};
  return {[colour] { return vec4(colour.get().w, 0, 0, 0); },
          [colour](const vec4& alpha) {
            colour.set({vec3(colour.get()), alpha.x});
          }};
}

}  // namespace

float turnOf(const Object& object) {
  // For a turn about z, z and w are the sine and cosine of half the angle. At 270 degrees atan2
  // gives 135, doubled 270, and the remainder is −90.
  const quat turn = object.rotation();
  return std::remainder(glm::degrees(2 * std::atan2(turn.z, turn.w)), 360.f);
}

Dial findDial(Object& object, std::string_view name) {
  if (name == "place") return place(object);
  if (name == "shift") return shift(object);
  if (name == "scale") return dial(object, std::mem_fn(&Object::scale), std::mem_fn(&Object::setScale));
  if (name == "turn") return dial(object, turnOf, [](Object& one, const vec4& turn) { one.setEuler({0, 0, turn.x}); });
  if (name == "active") {
    // Values between two keys can be fractions, so the switch happens halfway.
    return dial(object, std::mem_fn(&Object::activeSelf),
                [](Object& one, const vec4& on) { one.setActive(on.x > 0.5f); });
  }
  if (name == "alpha") {
    // If there is a group, the other components aren't tried, even when it yields no alpha.
    Group* group = object.get<Group>();
    return group ? alphaOf(*group) : first(object, alphaOf);
  }
  if (name == "colour") return first(object, [](Component& one) { return fieldOf(one, "colour"); });
  if (name.starts_with('_')) return first(object, [&](Component& one) { return propertyOf(one, std::string(name)); });
  // Without a dot nothing matches, and the result is empty.
  const size_t dot = name.find('.');
  return first(object, [&](Component& one) {
    return dot != name.npos && one.kind().name == name.substr(0, dot) ? fieldOf(one, name.substr(dot + 1)) : Dial();
  });
}

}  // namespace engine
