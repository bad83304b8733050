// Checks the tables as a whole: what a row may say depends on the other tables.
//
// The rules read the rows as the game does, through CsvAssistant. A complaint names the row's line in content/tables/.
#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <set>

#include "tools/content/table_source.h"

namespace content {

// Pictures, sounds and layouts.
struct Assets {
  // Whether there is one of this path, by the path's first part: "Sound", "UI" … Others aren't checked.
  std::map<std::string, std::function<bool(const std::string& path)>, std::less<>> known;
};
Assets assetsIn(const std::filesystem::path& content);

// What is wrong with the form of layouts, materials, fonts and whatever moves.
std::vector<Complaint> readLayouts(const std::filesystem::path& content);

class Check {
 public:
  explicit Check(std::filesystem::path project);           // reads the sources of all tables
  void read(game::BasicCsv& table, std::string_view csv);  // another text in place of a table's source
  Assets assets;

  const std::vector<Complaint>& run();  // what is wrong, in the order of the files
  const std::vector<Complaint>& found() const { return found_; }

  // For the rules: `row` is a row of any table.
  void wrong(const void* row, std::string column, std::string text);
  void wrong(Complaint complaint) { found_.push_back(std::move(complaint)); }
  void missing(const std::string& table, std::string text);  // no row to blame

  // Whether a table has this key ("Item"), one of its columns this value ("Language.key"), or there is an asset of this
  // path ("Path").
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
  std::map<std::string, std::set<std::string>, std::less<>> values_;  // that has() has looked up in this run
};

// A table or column that there is; findColumn() answers none when there isn't.
const game::BasicCsv& tableNamed(std::string_view name);
const game::Column& columnNamed(const game::BasicCsv& table, std::string_view name);
const game::Column* findColumn(const game::BasicCsv& table, std::string_view name);

// All texts or numbers that stand in a cell: for a list one for each entry, for groups the entry at `place` of each
// group. A negative place takes all.
std::vector<std::string> valuesIn(const void* row, const game::Column& column, int place = -1);
std::vector<size_t> sizesIn(const void* row, const game::Column& column);  // of a list's entries; 1 for a number
std::vector<const game::JsonObject*> objectsIn(const void* row, const game::Column& column);

template <class T>
bool holds(const std::vector<T>& list, T value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

// The rules, by what they are about.
void checkForms(Check& check);                                          // numbers, lengths, rows that must be there
void checkLinks(Check& check);                                          // ids and keys of other tables
void checkKeys(Check& check);                                           // of JSON objects
void checkBattle(Check& check);                                         // creatures, weapons, waves, pickups
void checkHome(Check& check);                                           // equipment, shop, tasks, panels
void checkTexts(Check& check);                                          // languages
void checkPaths(Check& check);                                          // of assets
void checkSources(Check& check, const std::filesystem::path& project);  // what code and layouts name
void checkMoves(Check& check, const std::filesystem::path& project);    // what code plays and waits for

}  // namespace content
