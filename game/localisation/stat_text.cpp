#include "game/localisation/stat_text.h"

#include <cstdio>

#include "game/localisation/language_manager.h"

namespace game {

std::string ToObjectString(int type, bool showPercent, const JsonObject::Member& value) {
  const int times = showPercent ? 100 : 1;
  char text[32];
  if (type == 1) {
    std::snprintf(text, sizeof text, "%d", int(value.number) * times);
  } else if (type == 2) {
    std::snprintf(text, sizeof text, "%.7g", double(float(value.number) * float(times)));
  } else {
    return value.text;
  }
  return showPercent ? LanguageManager::Instance().FormatShare(text) : text;
}

}  // namespace game
