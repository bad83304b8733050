// Every text in sixteen languages.
#pragma once

#include "game/tables/table.h"

namespace game {

struct LanguageRow {
  int id;
  std::string key, CN_s, EN, KSA, FRA, GER, INA, JPN, KOR, POR, RUS, ESP, THA, VIE, ITA, TUR, CN_t;

  static constexpr auto columns = table("Language", FIELDS(LanguageRow, id, key, CN_s, EN, KSA, FRA, GER, INA, JPN, KOR,
                                                           POR, RUS, ESP, THA, VIE, ITA, TUR, CN_t));
};
class LanguageCsv : public Table<LanguageRow> {
 public:
  const LanguageRow* GetLanguageRowByID(int id) const { return GetRowByKey(id); }
  const LanguageRow* GetLanguageRowByKey(std::string_view key) const;

 private:
  void loaded() override;
  std::unordered_map<std::string_view, const LanguageRow*> byKey_;
};

namespace CsvAssistant {
const LanguageCsv& GetLanguageCsv();
}  // namespace CsvAssistant

}  // namespace game
