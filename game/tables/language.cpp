#include "game/tables/language.h"

namespace game {

void LanguageCsv::loaded() {
  byKey_.clear();
  for (const LanguageRow& row : GetTable()) {
    if (!row.key.empty()) byKey_.emplace(row.key, &row);
  }
}

const LanguageRow* LanguageCsv::GetLanguageRowByKey(std::string_view key) const {
  const auto found = byKey_.find(key);
  return found == byKey_.end() ? nullptr : found->second;
}

}  // namespace game
