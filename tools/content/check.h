// Checks all tables together, since the allowed values of a row depend on other tables.
//
// The rules read the rows through CsvAssistant, as the game does. A complaint names the row's line in content/tables/.
#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <set>

#include "tools/content/table_source.h"

namespace content {

// Pictures, sounds and layouts.
struct Assets {
  // Whether this path exists, by the first part of the path: "Sound", "UI" … Other paths aren't checked.
  std::map<std::string, std::function<bool(const std::string& path)>, std::less<>> known;
};
Assets assetsIn(const std::filesystem::path& content);

// Errors in the format of layouts, materials, fonts and animations.
std::vector<Complaint> readLayouts(const std::filesystem::path& content);

class Check {
 public:
  explicit Check(std::filesystem::path project);           // reads the sources of all tables
  void read(game::BasicCsv& table, std::string_view csv);  // replaces a table's source by another text
  Assets assets;

  const std::vector<Complaint>& run();  // returns all mistakes, in the order of the files
  const std::vector<Complaint>& found() const { return found_; }

  // For the rules: `row` is a row of any table.
  void wrong(const void* row, std::string column, std::string text);
  void wrong(Complaint complaint) { found_.push_back(std::move(complaint)); }
  void missing(const std::string& table, std::string text);  // for mistakes without a row

  // Whether a table has this key ("Item"), a column has this value ("Language.key"), or an asset has this path
  // ("Path").
  bool has(std::string_view what, const std::string& name);

 private:
  struct Read {
    Source source;
    std::vector<Complaint> complaints;
  };
  void applyRules();

  std::map<const game::BasicCsv*, Read> read_;
  std::filesystem::path project_;
  std::vector<Complaint> found_;
  std::map<std::string, std::set<std::string>, std::less<>> values_;  // values that has() has collected in this run
};

// The table or column must exist; findColumn() returns nullptr if it doesn't.
const game::BasicCsv& tableNamed(std::string_view name);
const game::Column& columnNamed(const game::BasicCsv& table, std::string_view name);
const game::Column* findColumn(const game::BasicCsv& table, std::string_view name);

// All texts or numbers in a cell: one for each entry of a list. For groups, the entry at `place` of each group; a
// negative place takes all.
std::vector<std::string> valuesIn(const void* row, const game::Column& column, int place = -1);
std::vector<size_t> sizesIn(const void* row, const game::Column& column);  // of each group in a list; 1 for a number
std::vector<const game::JsonObject*> objectsIn(const void* row, const game::Column& column);

template <class T>
bool holds(const std::vector<T>& list, T value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

// The rules, by topic.
void checkForms(Check& check);                                          // numbers, lengths, required rows
void checkLinks(Check& check);                                          // ids and keys of other tables
void checkKeys(Check& check);                                           // of JSON objects
void checkBattle(Check& check);                                         // creatures, weapons, waves, pickups
void checkHome(Check& check);                                           // equipment, shop, tasks, panels
void checkTexts(Check& check);                                          // languages
void checkPaths(Check& check);                                          // of assets
void checkSources(Check& check, const std::filesystem::path& project);  // names used in code and layouts
void checkMoves(Check& check, const std::filesystem::path& project);    // animations and events used in code

}  // namespace content
