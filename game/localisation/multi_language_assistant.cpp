#include "game/localisation/multi_language_assistant.h"

#include <charconv>

#include "engine/text/font.h"
#include "game/localisation/stat_text.h"
#include "game/tables/stats.h"
#include "game/tables/talent.h"

namespace game {

namespace {

std::string textFor(std::string_view keyOrNumber) {  // in the form that layouts use
  int id = 0;
  const char* end = keyOrNumber.data() + keyOrNumber.size();
  const bool number = std::from_chars(keyOrNumber.data(), end, id).ptr == end;
  return number ? MultiLanguageAssistant::GetMultiLanguageById(id) : MultiLanguageAssistant::GetLanguage(keyOrNumber);
}

AT_START(setTextSource({.byKey = textFor,
                        .font = [] { return load<Font>(LanguageManager::Instance().GetLanguageFont()); },
                        .language = [] { return LanguageManager::Instance().GetLanguageCode(); }}));

}  // namespace

std::string MultiLanguageAssistant::GetMultiLanguageById(int id) { return id == 0 ? "" : GetLanguage(id); }

void MultiLanguageAssistant::SetMultiLanguageById(Text& text, int id) { text.set(GetMultiLanguageById(id)); }

void MultiLanguageAssistant::SetMultiLanguageByKey(Text& text, std::string_view key) {
  text.set(key.empty() ? "" : GetLanguage(key));
}

std::string MultiLanguageAssistant::GetAttributeMultiLanguageString(const JsonObject& stats) {
  std::string lines;
  for (const JsonObject::Member& stat : stats.members()) {
    const AttributeRow* row = CsvAssistant::GetAttributeCsv().GetRowByKey(stat.name);
    if (!lines.empty()) lines += '\n';
    lines += GetLanguage(stat.name, row ? ToObjectString(row->Type, row->ShowPercent, stat) : stat.text);
  }
  return lines;
}

std::string MultiLanguageAssistant::GetAttributeMultiLanguageString(const TalentRow& talent) {
  return GetAttributeMultiLanguageString(talent.Value);
}

bool LocalizationAssistant::IsNeedShowRateDetail() {
  return LanguageManager::Instance().CurrentLanguage() == LanguageType::Korean;
}

}  // namespace game
