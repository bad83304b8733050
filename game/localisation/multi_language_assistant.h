// Texts for panels, by key or by number:
//
//   MultiLanguageAssistant::SetMultiLanguageById(*TextName, row->NameId);
//
// What is set here stays until the panel sets it again. A text that shall keep up with the language by itself has its
// key in the layout, or gets it by setKey().
#pragma once

#include "engine/text/text.h"
#include "game/localisation/language_manager.h"

namespace game {

struct TalentRow;
class JsonObject;

namespace MultiLanguageAssistant {

template <class... A>
std::string GetLanguage(std::string_view key, const A&... args) {
  return say(key, args...);
}
template <class... A>
std::string GetLanguage(int id, const A&... args) {
  return LanguageManager::Instance().GetLanguageByID(id, args...);
}
template <class... A>
std::string GetMultiLanguageString(const A&... idOrKeyAndArgs) {
  return GetLanguage(idOrKeyAndArgs...);
}
std::string GetMultiLanguageById(int id);  // 0 is no text
void SetMultiLanguageById(Text& text, int id);
void SetMultiLanguageByKey(Text& text, std::string_view key);

std::string GetAttributeMultiLanguageString(const JsonObject& stats);  // "Attack +5", a line for each
std::string GetAttributeMultiLanguageString(const TalentRow& talent);

}  // namespace MultiLanguageAssistant

namespace LocalizationAssistant {
bool IsNeedShowRateDetail();  // whether boxes in the shop tell all their rates
}

}  // namespace game
