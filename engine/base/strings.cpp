/*
 * Cuts texts into pieces and turns bytes into printable text and back. trim() and split() copy no
 * characters: their results point into the caller's text, which must outlive them.
 */
#include "engine/base/strings.h"

#include <openssl/evp.h>

#include <algorithm>

namespace engine {

std::string_view trim(std::string_view text) {
  constexpr std::string_view Blanks = " \t\r\n\v\f";
  const size_t first = text.find_first_not_of(Blanks);
  return first == text.npos ? text.substr(0, 0) : text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

// Gives one piece more than there are separators: "a,,b" gives "a", "" and "b", and an empty text
// gives one empty piece.
std::vector<std::string_view> split(std::string_view text, char separator) {
  std::vector<std::string_view> pieces;
  pieces.reserve(size_t(std::ranges::count(text, separator)) + 1);
  while (true) {
    const size_t end = text.find(separator);
    pieces.push_back(text.substr(0, end));
    if (end == text.npos) return pieces;
    text.remove_prefix(end + 1);
  }
}

std::string toHex(std::string_view bytes) {
  constexpr std::string_view Digits = "0123456789ABCDEF";
  std::string text;
  text.reserve(bytes.size() * 2);
  // Without the cast, a byte above 127 could be negative and index outside Digits.
  for (const char byte : bytes) text.append({Digits[uint8_t(byte) >> 4], Digits[uint8_t(byte) & 15]});
  return text;
}

std::string toBase64(std::string_view bytes) {
  // For 4 bytes this reserves 9: 8 characters and the 0, which resize() then cuts off.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the library appends a 0
  const int size = EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()),
                                   reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size()));
  text.resize(size_t(size));
  return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
  std::string bytes(text.size() / 4 * 3 + 1, '\0');
  const int size = EVP_DecodeBlock(reinterpret_cast<uint8_t*>(bytes.data()),
                                   reinterpret_cast<const uint8_t*>(text.data()), int(text.size()));
  if (size < 0) return std::nullopt;
  // The library counts padding as bytes: "TQ==" decodes to 3, of which 1 is real.
  const size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
  bytes.resize(size_t(size) - padding);
  return bytes;
}

}  // namespace engine
