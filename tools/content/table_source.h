// The readable form of a table, in content/tables/: ordinary CSV, the first line naming the columns.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/tables/table.h"

namespace content {

// Something wrong in the content, by its place.
struct Complaint {
  std::string file;
  int line = 0;
  std::string column, text;
};
std::string print(const Complaint& complaint);  // "content/tables/Item.csv:12 quality: …"

std::string sourceOf(const std::string& table);  // "content/tables/Item.csv"

struct Line {
  int number;  // in the file, from 1
  std::vector<std::string> cells;
};
std::vector<Line> parseCsv(std::string_view text);

// Fills `table` from its source by the game's own rules.
struct Source {
  std::string text;        // what the game will read; none when the lines don't fit the columns
  std::vector<int> lines;  // of the source, for each row
};
Source readSource(std::string_view csv, game::BasicCsv& table, std::vector<Complaint>& complaints);

}  // namespace content
