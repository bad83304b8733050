// The values that an event carries: seventeen types, read by index.
//
// A number can be read as any other type of number. Everything else except vectors (texts, enumerations, records,
// references) is an object, and must be read as the type that was pushed. An index without a value of the wanted type
// reads as 0, false, an empty text or none; reading never fails.
#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <variant>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

namespace EventValueType {
enum : int {
  OBJECT = 1,
  INTPTR,
  BYTE,
  SBYTE,
  CHAR,
  BOOL,
  SHORT,
  INT,
  LONG,
  USHORT,
  UINT,
  ULONG,
  FLOAT,
  DOUBLE,
  VECTOR2,
  VECTOR3,
  VECTOR4
};
}

class EventValue {
  struct Object {  // shared by all copies of the value
    std::shared_ptr<const void> held;
    const std::type_info* type = nullptr;
  };
  using Value = std::variant<std::monostate, Object, void*, uint8_t, int8_t, char16_t, bool, int16_t, int32_t, int64_t,
                             uint16_t, uint32_t, uint64_t, float, double, vec2, vec3, vec4>;

  template <class T, class>
  struct IsKind;
  template <class T, class... Kinds>
  struct IsKind<T, std::variant<Kinds...>> : std::bool_constant<(std::same_as<T, Kinds> || ...)> {};
  template <class T>
  static constexpr bool isKind = IsKind<T, Value>::value;

 public:
  EventValue() = default;
  template <class T>
  requires(!std::same_as<T, EventValue>) EventValue(const T& value) : value_(stored(value)) {}

  static EventValue SetAny(std::string_view written);  // "7", "2.5", "true"; anything else is a text

  int type() const { return int(value_.index()); }  // an EventValueType; 0: empty

  template <class T>
  T get() const {
    if constexpr (isKind<T>) {
      if (const T* same = std::get_if<T>(&value_)) return *same;
    }
    if constexpr (std::same_as<T, bool>) {
      return ToLong() != 0;
    } else if constexpr (std::integral<T>) {
      return T(ToLong());  // truncated to the width
    } else if constexpr (std::floating_point<T>) {
      return T(ToDouble());
    } else {
      return T(0);
    }
  }

  template <class T>
  const T* as() const {  // null unless it was pushed as a T
    const Object* it = std::get_if<Object>(&value_);
    return it && it->held && *it->type == typeid(T) ? static_cast<const T*>(it->held.get()) : nullptr;
  }

 private:
  template <class T>
  static auto stored(const T& value) {
    if constexpr (isKind<T>) {
      return value;
    } else if constexpr (std::integral<T>) {  // other types of the same width, such as long long
      return std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t>(value);
    } else if constexpr (std::same_as<T, std::nullptr_t>) {
      return Object{};
    } else if constexpr (std::convertible_to<T, std::string_view>) {
      return object(std::string(std::string_view(value)));
    } else {
      static_assert(!std::is_pointer_v<T>,
                    "an event may arrive later than its thing lives: push a Ref or a shared_ptr");
      return object(value);
    }
  }
  template <class T>
  static Object object(T value) {
    return {std::make_shared<const T>(std::move(value)), &typeid(T)};
  }
  int64_t ToLong() const;
  double ToDouble() const;

  Value value_;
};

// The values of one event, as passed to receivers. They are only valid during the call: copy what you want to keep.
struct EventArgs {
  std::span<const EventValue> args;

  int narg() const { return int(args.size()); }
  template <class T>
  T Get(int index) const {
    return has(index) ? args[size_t(index)].get<T>() : T(0);
  }
  int GetInt(int index) const { return Get<int>(index); }
  int64_t GetLong(int index) const { return Get<int64_t>(index); }
  float GetFloat(int index) const { return Get<float>(index); }
  bool GetBool(int index) const { return Get<bool>(index); }
  std::optional<bool> TryGetBool(int index) const { return has(index) ? std::optional(GetBool(index)) : std::nullopt; }
  template <class T>
  const T* GetValue(int index) const {  // null if it isn't a T
    return has(index) ? args[size_t(index)].as<T>() : nullptr;
  }
  const std::string& GetString(int index) const {
    static const std::string empty;
    const std::string* text = GetValue<std::string>(index);
    return text ? *text : empty;
  }
  int GetValueType(int index) const { return has(index) ? args[size_t(index)].type() : 0; }

 private:
  bool has(int index) const { return size_t(index) < args.size(); }
};

}  // namespace game
