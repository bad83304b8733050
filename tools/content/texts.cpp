// Rules for texts: each must exist in all sixteen languages.
#include "game/tables/language.h"
#include "tools/content/check.h"

namespace content {

namespace {

// The placeholders and tags of a text, sorted. A translation may move them, but must keep them all.
std::string marks(const std::string& text) {
  std::vector<std::string> found;
  for (size_t at = 0; (at = text.find_first_of("{<", at)) != std::string::npos;) {
    const size_t end = text.find(text[at] == '{' ? '}' : '>', at);
    if (end == std::string::npos) return "an unclosed " + text.substr(at, 1);
    found.push_back(text.substr(at, end + 1 - at));
    at = end;
  }
  std::sort(found.begin(), found.end());
  std::string all;
  for (const std::string& mark : found) all += mark;
  return all;
}

// Keys that the code builds from a row's number, up to `most`.
struct MadeKey {
  const char *table, *key;
  int most;
};

const MadeKey madeKeys[] = {{"Mission", "ChapterName_%03d", 999},
                            {"Mission", "ChapterInfo_%d", 999},
                            {"EquipQualityCfg", "Equip_Quality_%d", 99}};

}  // namespace

void checkTexts(Check& check) {
  const game::LanguageCsv& table = game::CsvAssistant::GetLanguageCsv();
  std::set<std::string_view> keys;
  for (const game::LanguageRow& row : table.GetTable()) {
    if (!row.key.empty() && !keys.insert(row.key).second) check.wrong(&row, "key", "a second text of this name");
    const std::string expected = marks(row.EN);
    for (size_t i = 2; i < table.columns().size(); ++i) {
      const std::string text = valuesIn(&row, table.columns()[i])[0];
      if (text.empty()) {
        check.wrong(&row, table.columns()[i].name, "no text");
      } else if (marks(text) != expected) {
        check.wrong(&row, table.columns()[i].name, "has \"" + marks(text) + "\" where English has \"" + expected + '"');
      }
    }
  }

  for (const MadeKey& made : madeKeys) {
    const game::BasicCsv& rows = tableNamed(made.table);
    for (size_t i = 0; i < rows.size(); ++i) {
      const int id = std::stoi(valuesIn(rows.row(i), rows.columns()[0])[0]);
      char key[64];
      std::snprintf(key, sizeof key, made.key, id);
      if (id <= made.most && !check.has("Language.key", key)) {
        check.wrong(rows.row(i), rows.columns()[0].name, "no text " + std::string(key));
      }
    }
  }
}

}  // namespace content
