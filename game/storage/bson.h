// The format of save files: every value is a byte that says its kind, and then the value. It only shares its name with
// the well-known format.
//
// Numbers stand in little-endian order, as the processor has them. Texts follow the number of their bytes, in groups of
// seven bits. Lists and objects begin with the length of what is in them: values one after the other, or names and
// values in turn. So whoever doesn't know a value can step over it.
//
//   const std::string bytes = Bson::ToBson(user);        // of what a record consists: record.h
//   if (!Bson::ToObject(bytes, user)) …                  // empty, or no record; throws Damaged for broken bytes
#pragma once

#include <chrono>
#include <concepts>
#include <cstring>
#include <glm/ext/matrix_float4x4.hpp>
#include <stdexcept>

#include "engine/base/maths.h"
#include "game/engine.h"
#include "game/framework/class_name.h"
#include "game/storage/record.h"

namespace game::Bson {

struct Decimal {
  uint32_t low, middle, high, flags;  // flags: scale in bits 16 to 23, sign in bit 31
};
struct Color32 {
  uint8_t r, g, b, a;
};
struct Bounds {
  vec3 center, extents;  // half the size
};
struct Rect {
  float x, y, width, height;
};
using DateTime = std::chrono::sys_time<std::chrono::duration<int64_t, std::milli>>;  // kept to the second

struct Enumeration;
struct List;
struct Object;

// A kind's byte is the place of its type in this list.
using Types = std::tuple<void*, bool, int8_t, uint8_t, char16_t, int16_t, uint16_t, int32_t, uint32_t, int64_t,
                         uint64_t, Decimal, float, double, DateTime, Enumeration*, std::string, List*, vec2, vec3, vec4,
                         Colour, Color32, quat, Bounds, Rect, glm::mat4, Object*>;

template <class T, size_t I = 1>
constexpr uint8_t typeOf() {
  if constexpr (std::is_enum_v<T>) {
    return typeOf<Enumeration*>();
  } else if constexpr (std::same_as<T, std::tuple_element_t<I, Types>>) {
    return I;
  } else {
    return typeOf<T, I + 1>();
  }
}
constexpr uint8_t Char = typeOf<char16_t>(), String = typeOf<std::string>(), Array = typeOf<List*>(),
                  Record = typeOf<Object*>();

struct Kind {
  const char* name;
  char number = 0;  // what it consists of: b, h, i, q whole with 1 to 8 bytes (capitals: no sign), f and d real
  uint8_t count = 1;
  size_t size() const;  // 0: not always the same
};
const Kind* kindOf(uint8_t type);  // none for a byte that is no kind

struct Damaged : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class Writer {
 public:
  std::string Bytes;

  template <class T>
  void value(const T& plain) {
    Bytes += char(typeOf<T>());
    if constexpr (std::same_as<T, std::string>) {
      name(plain);
    } else if constexpr (std::same_as<T, char16_t>) {
      character(plain);
    } else if constexpr (std::same_as<T, DateTime>) {
      raw(DateTime(std::chrono::duration_cast<std::chrono::seconds>(plain.time_since_epoch())));
    } else {
      static_assert(!std::is_enum_v<T> || sizeof(T) == 4);
      raw(plain);
    }
  }
  void name(std::string_view text);
  template <class F>
  void object(F inside) {
    enclose(Record, inside);
  }
  template <class F>
  void list(F inside) {
    enclose(Array, inside);
  }

 private:
  template <class T>
  void raw(const T& plain) {
    Bytes.append(reinterpret_cast<const char*>(&plain), sizeof plain);
  }
  template <class F>
  void enclose(uint8_t type, F inside) {
    Bytes += char(type);
    const size_t from = Bytes.size() + sizeof(int32_t);
    Bytes.resize(from);
    inside();
    const auto length = int32_t(Bytes.size() - from);
    std::memcpy(&Bytes[from - sizeof length], &length, sizeof length);
  }
  void character(char16_t c);
};

std::string_view takeText(std::string_view& bytes);

// The first value of some bytes, which are then those behind it.
class Value {
 public:
  explicit Value(std::string_view& bytes);

  uint8_t type;
  std::string_view payload;

  template <class T>
  bool read(T& into) const {
    constexpr uint8_t expected = typeOf<T>();
    if (!is(expected, kindOf(expected)->name)) return false;
    if constexpr (std::same_as<T, std::string>) {
      std::string_view text = payload;
      into = takeText(text);
    } else if constexpr (std::same_as<T, char16_t>) {
      into = character();
    } else if constexpr (std::same_as<T, bool>) {
      into = payload[0] != 0;
    } else {
      std::memcpy(&into, payload.data(), sizeof into);
    }
    return true;
  }
  template <class F>
  bool members(F each) const {
    if (!is(Record, "object")) return false;
    for (std::string_view left = payload; !left.empty();) {
      const std::string_view name = takeText(left);
      each(name, Value(left));
    }
    return true;
  }
  template <class F>
  bool elements(F each) const {
    if (!is(Array, "Array")) return false;
    for (std::string_view left = payload; !left.empty();) each(Value(left));
    return true;
  }
  template <class T>
  void unknown(std::string_view name) const {
    reportUnknown(className<T>(), name);
  }

 private:
  bool is(uint8_t expected, const char* name) const;
  char16_t character() const;
  static void reportUnknown(const std::string& type, std::string_view name);
};

template <class T>
std::string ToBson(const T& record) {
  Writer out;
  writeStored(out, record);
  return std::move(out.Bytes);
}

template <class T>
bool ToObject(std::string_view bytes, T& record) {
  return !bytes.empty() && readStored(Value(bytes), record);
}

// A record as its file has it: with its digest behind it, so that no damage goes unnoticed.
std::string withDigest(std::string record);
std::string_view withoutDigest(std::string_view file);  // throws Damaged; earlier versions wrote none

}  // namespace game::Bson
