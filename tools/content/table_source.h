// The readable form of a table in content/tables/: plain CSV, with the column names in the first line.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/tables/table.h"

namespace content {

// A mistake in the content, with its location.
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

// Fills `table` from its source, by the same rules as the game.
struct Source {
  std::string text;        // the packed table; empty if the lines don't match the columns
  std::vector<int> lines;  // the source line of each row
};
Source readSource(std::string_view csv, game::BasicCsv& table, std::vector<Complaint>& complaints);

}  // namespace content
