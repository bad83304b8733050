// Sets texts of panels, by key or by number:
//
//   MultiLanguageAssistant::SetMultiLanguageById(*TextName, row->NameId);
//
// A text that is set here stays until the panel sets it again. To update a text with the language, give it a key in the
// layout or with setKey().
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
std::string GetMultiLanguageById(int id);  // 0: no text
void SetMultiLanguageById(Text& text, int id);
void SetMultiLanguageByKey(Text& text, std::string_view key);

std::string GetAttributeMultiLanguageString(const JsonObject& stats);  // one line for each stat: "Attack +5"
std::string GetAttributeMultiLanguageString(const TalentRow& talent);

}  // namespace MultiLanguageAssistant

namespace LocalizationAssistant {
bool IsNeedShowRateDetail();  // whether boxes in the shop show all their rates
}

}  // namespace game
