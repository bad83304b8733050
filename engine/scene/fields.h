// Reflection: the fields of a component that layout files can set and that copies take over.
//
//   void PausePanel::describe(Fields<PausePanel>& f) {  // static
//     f.also<UIBase>().need(FIELDS(PausePanel, TextTitle, ButtonResume)).value(FIELDS(PausePanel, FadeTime));
//   }
//   AT_START(registerComponent<PausePanel>("PausePanel"));
//
// A class lists its fields once. The templates below turn each field into a record of plain functions, so that the code
// for reading files, binding and copying is compiled once and not for every class. Classes named in a Ref must be
// complete where describe() is defined.
#pragma once

#include <algorithm>
#include <bit>
#include <charconv>
#include <cmath>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/base/assets.h"
#include "engine/base/at_start.h"
#include "engine/base/curve.h"
#include "engine/base/maths.h"
#include "engine/base/named.h"
#include "engine/scene/component.h"

namespace engine {

class Placement;
class Visual;
template <class T>
Kind& kindOf();

// Turns a text into a value; on false, the value is unchanged. Add an overload for each enumeration.
bool readValue(std::string_view text, bool& value);  // "yes" or "no"
bool readValue(std::string_view text, float& value);
bool readValue(std::string_view text, std::string& value);
bool readValue(std::string_view text, Colour& value);
bool readValue(std::string_view text, Curve& value);  // keys separated by ";", each "time value in out"
bool readNumbers(std::string_view text, std::span<float> values);
std::string_view takeWord(std::string_view& text);  // removes the first word and returns it; empty if there is none

template <std::integral T>
bool readValue(std::string_view text, T& value) {
  T read = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  value = read;
  return true;
}
template <int N>
bool readValue(std::string_view text, glm::vec<N, float>& value) {
  return readNumbers(text, {&value.x, size_t(N)});
}
template <class T>
bool readValue(std::string_view text, std::optional<T>& value) {
  T read{};
  if (!readValue(text, read)) return false;
  value = read;
  return true;
}
template <class T>
bool readValue(std::string_view path, Asset<T>& value) {
  value = load<T>(path);
  return value != nullptr;
}

// A value as numbers, for code that animates it: four for a colour, one for a float, an int or a bool.
template <class T>
requires std::is_arithmetic_v<T> vec4 toNumbers(T value) { return {float(value), 0, 0, 0}; }
template <int N>
vec4 toNumbers(const glm::vec<N, float>& value) {
  vec4 numbers{0};
  std::copy_n(&value.x, N, &numbers.x);
  return numbers;
}
inline vec4 toNumbers(const Colour& value) { return {value.r, value.g, value.b, value.a}; }

template <class T>
requires std::is_arithmetic_v<T>
void fromNumbers(const vec4& numbers, T& value) {
  if constexpr (std::is_floating_point_v<T>) {
    value = numbers.x;
  } else {
    value = T(std::lround(numbers.x));
  }
}
template <int N>
void fromNumbers(const vec4& numbers, glm::vec<N, float>& value) {
  std::copy_n(&numbers.x, N, &value.x);
}
inline void fromNumbers(const vec4& numbers, Colour& value) { value = {numbers.x, numbers.y, numbers.z, numbers.w}; }

// For enumerations: the names of their values, in order.
template <class E>
bool readName(std::string_view text, E& value, std::initializer_list<std::string_view> names) {
  const auto found = std::find(names.begin(), names.end(), text);
  if (found != names.end()) value = E(found - names.begin());
  return found != names.end();
}

// A field that refers to others: one Ref or a list of them. Every Ref is a Slot, whatever its type.
struct Link {
  const Kind* kind;                       // of the target; nullptr: an object
  std::span<Slot> (*slots)(void* field);  // the field's references
  void (*grow)(void* field);              // adds one to a list; nullptr for a single Ref
};

struct Value {  // any function may be missing
  bool (*read)(std::string_view text, void* field);
  void (*copy)(const void* from, void* to);
  vec4 (*get)(const void* field) = nullptr;  // as numbers
  void (*set)(const vec4& numbers, void* field) = nullptr;
};

struct Field {
  const char* name;
  std::ptrdiff_t offset;  // from the start of the component
  const Link* link;       // either this …
  const Value* value;     // … or this
  bool needed;

  void* in(const Component& component) const {  // not const, since templates are filled through it, too
    return static_cast<char*>(const_cast<void*>(dynamic_cast<const void*>(&component))) + offset;
  }
  bool hasNumbers() const { return value && value->get; }
  vec4 numbers(const Component& component) const { return value->get(in(component)); }
  void setNumbers(const Component& component, const vec4& numbers) const { value->set(numbers, in(component)); }
  bool isFilled(const Component& component) const {  // it refers to something
    const auto slots = link->slots(in(component));
    return !slots.empty() && slots.back() != Slot{};
  }
};

template <class T>
class Fields {
 public:
  explicit Fields(std::vector<Field>& list, std::ptrdiff_t base = 0) : list_(list), base_(base) {}

  template <class M, class B>
  Fields& need(const char* name, M B::*field) {  // a Ref or a list of them, required; bound by name
    return add({name, offset(field), linkOf(static_cast<M*>(nullptr)), nullptr, true});
  }
  template <class M, class B>
  Fields& maybe(const char* name, M B::*field) {  // the same, optional
    return add({name, offset(field), linkOf(static_cast<M*>(nullptr)), nullptr, false});
  }
  template <class M, class B>
  Fields& value(const char* name, M B::*field) {  // any type that readValue() supports
    static constexpr Value value = [] {
      Value made{[](std::string_view text, void* to) { return readValue(text, *static_cast<M*>(to)); }, copyOf<M>};
      if constexpr (requires(const M& one) { toNumbers(one); }) {
        made.get = [](const void* from) { return toNumbers(*static_cast<const M*>(from)); };
        made.set = [](const vec4& numbers, void* to) { fromNumbers(numbers, *static_cast<M*>(to)); };
      }
      return made;
    }();
    return add({name, offset(field), nullptr, &value, false});
  }
  template <class... M>  // the same for many, as FIELDS(…) lists them
  Fields& need(Named<M>... fields) {
    return (need(fields.name, fields.place), ...);
  }
  template <class... M>
  Fields& maybe(Named<M>... fields) {
    return (maybe(fields.name, fields.place), ...);
  }
  template <class... M>
  Fields& value(Named<M>... fields) {
    return (value(fields.name, fields.place), ...);
  }
  template <auto Method>
  Fields& set(const char* name) {  // calls a method of T: bool setWay(std::string_view text)
    static constexpr Value value{
        [](std::string_view text, void* whole) { return (static_cast<T*>(whole)->*Method)(text); }, nullptr};
    return add({name, base_, nullptr, &value, false});
  }
  template <class M, class B>
  Fields& keep(M B::*field) {  // files can't set it, but copies take it over
    static constexpr Value value{nullptr, copyOf<M>};
    return add({"", offset(field), nullptr, &value, false});
  }
  template <class B>
  Fields& also() {  // the fields that a base class describes
    Fields<B> base(list_, offset(std::bit_cast<char B::*>(std::ptrdiff_t(0))));
    B::describe(base);
    return *this;
  }

 private:
  Fields& add(Field field) {
    list_.push_back(field);
    return *this;
  }
  template <class M, class B>
  std::ptrdiff_t offset(M B::*field) const {
    return base_ + std::bit_cast<std::ptrdiff_t>(static_cast<M T::*>(field));  // a member pointer is an offset
  }

  template <class M>
  static void copyOf(const void* from, void* to) {
    *static_cast<M*>(to) = *static_cast<const M*>(from);
  }
  template <class To>
  static const Kind* target() {
    if constexpr (std::is_same_v<To, Object>) {
      return nullptr;
    } else {
      return &kindOf<To>();
    }
  }
  template <class To>
  static const Link* linkOf(Ref<To>*) {
    static const Link link{target<To>(), [](void* field) { return std::span(static_cast<Slot*>(field), 1); }, nullptr};
    return &link;
  }
  template <class To>
  static const Link* linkOf(std::vector<Ref<To>>*) {
    static const Link link{target<To>(),
                           [](void* field) {
                             auto& list = *static_cast<std::vector<Ref<To>>*>(field);
                             return std::span(reinterpret_cast<Slot*>(list.data()), list.size());
                           },
                           [](void* field) { static_cast<std::vector<Ref<To>>*>(field)->emplace_back(); }};
    return &link;
  }

  std::vector<Field>& list_;
  std::ptrdiff_t base_;
};

// What the scene knows about a class of components.
struct Kind {
  std::string name;      // in layout files; the class name until it is registered
  Component* (*make)();  // nullptr for abstract classes
  Hooks hooks;
  const Kind* needs;                    // another component that it requires: T::Needs, if it has that
  bool (*is)(const Component&);         // whether it is of this class or a derived one
  Placement* (*placement)(Component&);  // if it places its object
  Visual* (*visual)(Component&);        // if the UI can draw it
  void (*describe)(std::vector<Field>&);

  const std::vector<Field>& fields() const;  // described on first use, when all classes are known
  const Field* field(std::string_view name) const;

 private:
  mutable std::optional<std::vector<Field>> fields_;
};

const Kind* findKind(std::string_view name);  // nullptr if the name isn't registered
bool enlist(Kind& kind, const char* name);
std::string classNameOf(const std::type_info& type);

template <class T, class B>
void describeThrough(std::vector<Field>& list, void (*)(Fields<B>&)) {  // B declares describe(): T or a base
  Fields<T>(list).template also<B>();
}
template <class T>
Kind& kindOf() {
  static Kind kind = [] {
    Kind made{};
    made.name = classNameOf(typeid(T));
    if constexpr (std::is_default_constructible_v<T>) made.make = []() -> Component* { return new T; };
    made.hooks = Component::hooksOf<T>();
    made.is = [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; };
    if constexpr (std::is_base_of_v<Placement, T>) {
      made.placement = [](Component& component) -> Placement* { return static_cast<T*>(&component); };
    }
    if constexpr (std::is_base_of_v<Visual, T>) {
      made.visual = [](Component& component) -> Visual* { return static_cast<T*>(&component); };
    }
    if constexpr (requires { typename T::Needs; }) made.needs = &kindOf<typename T::Needs>();
    if constexpr (requires { &T::describe; }) {
      made.describe = [](std::vector<Field>& list) { describeThrough<T>(list, &T::describe); };
    }
    return made;
  }();
  return kind;
}

// Makes the class available to layout files. Folders that register classes must be object libraries, or the linker
// drops them.
template <class T>
bool registerComponent(const char* name) {
  return enlist(kindOf<T>(), name);
}

}  // namespace engine
