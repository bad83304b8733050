// The format of save files: each value is a byte for its type, followed by its data. It only shares its name with the
// well-known format.
//
// Numbers are little-endian, as in the processor. A text begins with its length in bytes, in groups of seven bits.
// Lists and objects begin with the length of their content: a series of values, or of names and values. So a reader can
// skip values that it doesn't know.
//
//   const std::string bytes = Bson::ToBson(user);        // record.h defines which members are stored
//   if (!Bson::ToObject(bytes, user)) …                  // empty or not a record; throws Damaged for damaged bytes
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
  vec3 center, extents;  // extents: half the size
};
struct Rect {
  float x, y, width, height;
};
using DateTime = std::chrono::sys_time<std::chrono::duration<int64_t, std::milli>>;  // only stored to the second

struct Enumeration;
struct List;
struct Object;

// The type byte of a value is the index of its type in this list.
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
  char number = 0;  // its components: b, h, i, q are integers of 1 to 8 bytes (capitals: unsigned), f and d floats
  uint8_t count = 1;
  size_t size() const;  // 0: variable
};
const Kind* kindOf(uint8_t type);  // null for an unknown byte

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

// Reads the first value, and removes it from `bytes`.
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

// The content of a save file is the record followed by its digest, which reveals any damage.
std::string withDigest(std::string record);
std::string_view withoutDigest(std::string_view file);  // throws Damaged; files of earlier versions have no digest

}  // namespace game::Bson
