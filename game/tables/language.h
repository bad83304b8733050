// Every text, in sixteen languages.
#pragma once

#include "game/tables/table.h"

namespace game {

struct LanguageRow {
  int id;
  std::string key, CN_s, EN, KSA, FRA, GER, INA, JPN, KOR, POR, RUS, ESP, THA, VIE, ITA, TUR, CN_t;

  static constexpr auto columns = table("Language", FIELDS(LanguageRow, id, key, CN_s, EN, KSA, FRA, GER, INA, JPN, KOR,
                                                           POR, RUS, ESP, THA, VIE, ITA, TUR, CN_t));
};
// The column for a language code such as "en" or "zh-TW"; English for unknown codes.
constexpr std::string LanguageRow::*languageColumn(std::string_view code) {
  using R = LanguageRow;
  constexpr std::pair<std::string_view, std::string R::*> columns[] = {
      {"zh-CN", &R::CN_s}, {"ar", &R::KSA}, {"fr", &R::FRA}, {"de", &R::GER}, {"id", &R::INA},
      {"ja", &R::JPN},     {"ko", &R::KOR}, {"pt", &R::POR}, {"ru", &R::RUS}, {"es", &R::ESP},
      {"th", &R::THA},     {"vi", &R::VIE}, {"it", &R::ITA}, {"tr", &R::TUR}, {"zh-TW", &R::CN_t}};
  for (const auto& [language, column] : columns) {
    if (language == code) return column;
  }
  return &R::EN;
}

class LanguageCsv : public Table<LanguageRow> {
 public:
  const LanguageRow* GetLanguageRowByID(int id) const { return GetRowByKey(id); }
  const LanguageRow* GetLanguageRowByKey(std::string_view key) const;

 private:
  void loaded() override;
  std::unordered_map<std::string_view, const LanguageRow*> byKey_;
};

std::string withLineBreaks(std::string text);  // cells write them as \n

namespace CsvAssistant {
const LanguageCsv& GetLanguageCsv();
}  // namespace CsvAssistant

}  // namespace game
