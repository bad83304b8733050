/*
 * Indexes the texts by key and turns written line breaks into real ones.
 */
#include "game/tables/language.h"

namespace game {

std::string withLineBreaks(std::string text) {
  for (size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at) text.replace(at, 2, "\n");
  return text;
}

void LanguageCsv::loaded() {
  byKey_.clear();
  for (const LanguageRow& row : GetTable()) {
    // The map's keys are views into the rows; the first of duplicate keys wins.
    if (!row.key.empty()) byKey_.emplace(row.key, &row);
  }
}

const LanguageRow* LanguageCsv::GetLanguageRowByKey(std::string_view key) const {
  const auto found = byKey_.find(key);
  return found == byKey_.end() ? nullptr : found->second;
}

}  // namespace game
