/*
 * Converts bytes to text and back, in hexadecimal or binary digits. The two readers differ in
 * strictness: StringToByteArray throws at a wrong digit, while String2ByteArray searches the text
 * for usable digits and returns nothing if there are none.
 */
#include "game/framework/bytes.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/strings.h"
#include "game/engine.h"

namespace game {

namespace {

int hexDigit(char c) {
  const size_t value = std::string_view("0123456789ABCDEF").find(char(std::toupper(c)));
  if (value == std::string_view::npos) throw std::invalid_argument("no hexadecimal digit");
  return int(value);
}

}  // namespace

std::string Utils::ToHexString(std::span<const uint8_t> bytes) {
  return toHex({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

std::vector<uint8_t> Utils::StringToByteArray(std::string_view hex) {
  std::vector<uint8_t> bytes(hex.size() / 2);
  // The first digit of a pair is the upper half: "4A" gives 4 << 4 | 10, which is 74.
  for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = uint8_t(hexDigit(hex[2 * i]) << 4 | hexDigit(hex[2 * i + 1]));
  return bytes;
}

std::string Utils::ByteArray2String(std::span<const uint8_t> data) {
  std::string text;
  text.reserve(data.size() * 8);
  for (const uint8_t byte : data) {
    for (int bit = 7; bit >= 0; --bit) text += char('0' + (byte >> bit & 1));
  }
  return text;
}

std::vector<uint8_t> Utils::String2ByteArray(std::string_view s) {
  std::vector<uint8_t> bytes;
  // Runs shorter than eight digits give no byte, so the search goes on behind them. In "01
  // 010000011" the run "01" is passed over, the next one gives 65, and its ninth digit is dropped.
  while (!s.empty() && bytes.empty()) {
    s.remove_prefix(std::min(s.find_first_of("01"), s.size()));
    std::string_view run = s.substr(0, s.find_first_not_of("01"));
    s.remove_prefix(run.size());
    for (; run.size() >= 8; run.remove_prefix(8)) {
      int byte = 0;
      for (const char bit : run.substr(0, 8)) byte = byte << 1 | (bit - '0');
      bytes.push_back(uint8_t(byte));
    }
  }
  return bytes;
}

}  // namespace game
