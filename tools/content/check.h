// Checks the tables as a whole: what a row may say depends on the other tables.
//
// The rules read the rows as the game does, through CsvAssistant. A complaint names the row's line in content/tables/.
#pragma once

#include <map>
#include <set>

#include "tools/content/table_source.h"

namespace content {

class Check {
 public:
  // Reads the tables out of a folder of sources; a test puts another text in the place of one.
  explicit Check(const std::filesystem::path& folder);
  void read(game::BasicCsv& table, std::string_view csv);

  std::vector<Complaint> run();  // what is wrong, in the order of the files

  // For the rules: `row` is a row of any table.
  void wrong(const void* row, std::string column, std::string text);
  void missing(const std::string& table, std::string text);  // no row to blame

 private:
  struct Read {
    Source source;
    std::vector<Complaint> complaints;
  };
  std::map<const game::BasicCsv*, Read> read_;
  std::vector<Complaint> found_;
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

// The rules, by what they are about.
void checkForms(Check& check);   // numbers, lengths, rows that must be there
void checkLinks(Check& check);   // ids and keys of other tables
void checkKeys(Check& check);    // of JSON objects
void checkBattle(Check& check);  // creatures, weapons, waves, pickups
void checkHome(Check& check);    // equipment, shop, tasks, panels
void checkTexts(Check& check);   // languages

}  // namespace content
