#include "game/framework/text.h"

#include <algorithm>
#include <random>

#include "game/framework/format.h"

namespace game {

namespace {

bool beginsCharacter(char byte) { return (byte & 0xC0) != 0x80; }  // UTF-8

}  // namespace

std::string Utils::CutString(std::string_view str, int maxlength) {
  if (maxlength >= std::count_if(str.begin(), str.end(), beginsCharacter)) return std::string(str);
  int left = std::max(maxlength - 3, 0);
  const auto end =
      std::find_if(str.begin(), str.end(), [&](char byte) { return beginsCharacter(byte) && left-- == 0; });
  return std::string(str.begin(), end) + "...";
}

std::string Utils::GenerateUUID() {
  std::random_device source;  // not the game's generator: ids must differ between runs with the same seed
  std::string id;
  for (int i = 0; i < 4; ++i) Arg(source()).appendTo(id, "X8");
  std::transform(id.begin(), id.end(), id.begin(), [](char c) { return char(std::tolower(c)); });
  id[12] = '4';                   // version: random
  id[16] = "89ab"[source() % 4];  // variant
  return FormatString("{0}{1:D5}", id, source() % 100000);
}

}  // namespace game
