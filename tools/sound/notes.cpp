/*
 * Reads note names by a letter's place in a spaced string and turns them into key numbers.
 */
#include "tools/sound/notes.h"

#include <cctype>
#include <stdexcept>
#include <string>

namespace sound {

int takeName(std::string_view& text) {
  // The gaps stand for the black keys, so a letter's place is its semitone: e at 4, f at 5.
  constexpr std::string_view Names = "c d ef g a b";
  if (text.empty() || !std::isalpha(uint8_t(text[0]))) return -1;
  const size_t place = Names.find(char(std::tolower(text[0])));
  if (place == Names.npos) return -1;
  text.remove_prefix(1);
  const int shift = text.starts_with("#") ? 1 : text.starts_with("b") ? -1 : 0;
  if (shift != 0) text.remove_prefix(1);
  // Adding 12 keeps c flat from going negative: 0 - 1 + 12 is 11.
  return (int(place) + shift + 12) % 12;
}

int keyOf(std::string_view note) {
  std::string_view rest = note;
  const int name = takeName(rest);
  if (name < 0 || rest.size() != 1 || !std::isdigit(uint8_t(rest[0])))
    throw std::runtime_error("\"" + std::string(note) + "\" is no note");
  return 12 * (rest[0] - '0' + 1) + name;
}

}  // namespace sound
