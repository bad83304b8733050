/*
 * Encodes and decodes single values of the save format, and adds or checks the digest behind a
 * record. The constructor of Value takes one value off the front of a byte view, using kindOf() to
 * tell fixed sizes from those stored in the data. All such reading goes through take(), which
 * throws Damaged instead of passing the end. Payloads are views, so the bytes must outlive them.
 */
#include "game/storage/bson.h"

#include "game/files/ciphers.h"
#include "game/framework/glog.h"

namespace game::Bson {

namespace {

// By type byte.
constexpr Kind kinds[] = {
    {"nothing"},
    {"bool", 'B'},
    {"sbyte", 'b'},
    {"byte", 'B'},
    {"char"},
    {"short", 'h'},
    {"ushort", 'H'},
    {"int", 'i'},
    {"uint", 'I'},
    {"long", 'q'},
    {"ulong", 'Q'},
    {"decimal", 'I', 4},
    {"float", 'f'},
    {"double", 'd'},
    {"DateTime", 'q'},
    {"Enum", 'i'},
    {"string"},
    {"Array"},
    {"vector2", 'f', 2},
    {"vector3", 'f', 3},
    {"vector4", 'f', 4},
    {"color", 'f', 4},
    {"color32", 'B', 4},
    {"quaternion", 'f', 4},
    {"bounds", 'f', 6},
    {"rect", 'f', 4},
    {"matrix4x4", 'f', 16},
    {"object"},
};
// A type's place in Types is its byte in files and its row here, so both lists must grow together
// and keep their order.
static_assert(std::size(kinds) == std::tuple_size_v<Types> && Record == 27);

std::string_view take(std::string_view& bytes, size_t size) {
  if (size > bytes.size()) throw Damaged("a value reaches past its end");
  const std::string_view taken = bytes.substr(0, size);
  bytes.remove_prefix(size);
  return taken;
}

// Size in bytes of the text's first character; 0 if it is invalid.
size_t characterSize(std::string_view text) {
  const auto lead = uint8_t(text[0]);
  // Bytes 0x80 to 0xC1 can't begin a character: they either continue one or could only start an
  // overlong form.
  const size_t size = lead < 0x80 ? 1 : lead < 0xC2 ? 0 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : lead < 0xF5 ? 4 : 0;
  if (size > text.size()) return 0;
  for (size_t i = 1; i < size; ++i) {
    if ((text[i] & 0xC0) != 0x80) return 0;
  }
  const auto second = uint8_t(size > 1 ? text[1] : 0);
  const bool forbidden = (lead == 0xE0 && second < 0xA0) || (lead == 0xED && second > 0x9F) ||  // overlong; surrogate
                         (lead == 0xF0 && second < 0x90) || (lead == 0xF4 && second > 0x8F);
  return forbidden ? 0 : size;
}

}  // namespace

size_t Kind::size() const {
  constexpr std::string_view numbers = "bBhHiIqQfd";
  constexpr uint8_t sizes[] = {1, 1, 2, 2, 4, 4, 8, 8, 4, 8};
  // A vector3 has three f of 4 bytes, which makes 12.
  return number ? sizes[numbers.find(number)] * count : 0;
}

// Byte 0 gives null although it has a row, so it counts as unknown.
const Kind* kindOf(uint8_t type) { return type > 0 && type < std::size(kinds) ? &kinds[type] : nullptr; }

void Writer::name(std::string_view text) {
  size_t size = text.size();
  // The lowest seven bits come first, and a set top bit announces more: 300 becomes 0xAC 0x02.
  for (; size >= 0x80; size >>= 7) Bytes += char(size | 0x80);
  Bytes += char(size);
  Bytes += text;
}

void Writer::character(char16_t c) {
  if (c < 0x80) {
    Bytes += char(c);
  } else if (c < 0x800) {
    Bytes.append({char(0xC0 | c >> 6), char(0x80 | (c & 0x3F))});
  } else {
    Bytes.append({char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))});
  }
}

char16_t Value::character() const {
  const auto byte = [&](size_t i) { return uint8_t(payload[i]) & 0x3F; };
  if (payload.size() == 1) return char16_t(payload[0]);
  if (payload.size() == 2) return char16_t((payload[0] & 0x1F) << 6 | byte(1));
  return char16_t((payload[0] & 0x0F) << 12 | byte(1) << 6 | byte(2));
}

std::string_view takeText(std::string_view& bytes) {
  size_t size = 0;
  for (int shift = 0;; shift += 7) {
    const auto part = uint8_t(take(bytes, 1)[0]);
    size |= size_t(part & 0x7F) << shift;
    if (part < 0x80) break;
    // The fifth byte of a length must be its last.
    if (shift == 28) throw Damaged("a text without end");
  }
  const std::string_view text = take(bytes, size);
  for (std::string_view left = text; !left.empty();) {
    const size_t character = characterSize(left);
    if (character == 0) throw Damaged("a text that is not UTF-8");
    left.remove_prefix(character);
  }
  return text;
}

Value::Value(std::string_view& bytes) : type(uint8_t(take(bytes, 1)[0])) {
  const Kind* kind = kindOf(type);
  // An unknown type has no known size, so the payload stays empty and what follows the type byte
  // stays in bytes.
  if (!kind) return;
  if (type == Array || type == Record) {
    int32_t length;
    std::memcpy(&length, take(bytes, sizeof length).data(), sizeof length);
    // A negative length becomes npos, which take() rejects.
    payload = take(bytes, length < 0 ? std::string_view::npos : size_t(length));
  } else if (type == String) {
    std::string_view rest = bytes;
    // Works on a copy, so that the payload keeps its length prefix, which read() takes off later.
    takeText(rest);
    payload = take(bytes, bytes.size() - rest.size());
  } else if (type == Char) {
    const size_t size = bytes.empty() ? 0 : characterSize(bytes);
    // Four bytes would mean a character above 0xFFFF, which doesn't fit a char16_t.
    if (size == 0 || size > 3) throw Damaged("no character of 16 bits");
    payload = take(bytes, size);
  } else {
    payload = take(bytes, kind->size());
  }
}

// A wrong type doesn't throw: it is logged, and read(), members() or elements() returns false. An
// unknown byte returns false without a log entry.
bool Value::is(uint8_t expected, const char* name) const {
  if (type == expected) return true;
  if (const Kind* kind = kindOf(type)) {
    GLog::LogError(Utils::FormatString("Bson type is {0}, but expect {1}", kind->name, name));
  }
  return false;
}

std::string withDigest(std::string record) {
  Writer digest;
  digest.value(PassWordHelper::Sha256(record));
  return std::move(record) + digest.Bytes;
}

std::string_view withoutDigest(std::string_view file) {
  std::string_view rest = file;
  // Constructed only to move rest past the record.
  if (!file.empty()) Value{rest};
  const std::string_view record = file.substr(0, file.size() - rest.size());
  // Compares the whole file, so extra bytes behind the digest are rejected as well.
  if (!rest.empty() && withDigest(std::string(record)) != file) throw Damaged("it isn't what was written");
  return record;
}

void Value::reportUnknown(const std::string& type, std::string_view name) {
  GLog::LogError("The type {0} doesn't have the property '{1}'", type, name);
}

}  // namespace game::Bson
