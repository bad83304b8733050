/*
 * Turns the readable CSV of a table into the packed text that the game's own parser reads, and
 * fills the table from it. readSource() splits the text with parseCsv(), compares the header and
 * the number of cells with the table's columns, and only then packs the rows and hands them to
 * AnalysisCsv(). Mistakes are collected as complaints, which print() turns into one line each.
 * Each parsed line keeps its number in the source, because a quoted cell may span several lines
 * and the packed lines are then numbered differently.
 */
#include "tools/content/table_source.h"

namespace content {

namespace {

// The names of types in line 2 of a packed table.
const char* typeName(game::Cell cell) {
  switch (cell) {
    case game::Cell::Int:
      return "int";
    case game::Cell::Float:
      return "float";
    case game::Cell::Bool:
      return "bool";
    case game::Cell::Text:
      return "string";
    case game::Cell::Ints:
      return "int[]";
    case game::Cell::Floats:
      return "float[]";
    case game::Cell::Texts:
      return "string[]";
    case game::Cell::IntGroups:
      return "List<int[]>";
    case game::Cell::FloatGroups:
      return "List<float[]>";
    case game::Cell::Points:
      return "Vector3[]";
    case game::Cell::Object:
      return "JObject";
    case game::Cell::Objects:
      return "JObject[]";
  }
  return "";
}

}  // namespace

std::string print(const Complaint& complaint) {
  const std::string column = complaint.column.empty() ? "" : " " + complaint.column;
  return complaint.file + (complaint.line ? ":" + std::to_string(complaint.line) + column : "") + ": " + complaint.text;
}

std::string sourceOf(const std::string& table) { return "content/tables/" + table + ".csv"; }

std::vector<Line> parseCsv(std::string_view text) {
  constexpr std::string_view byteOrder = "\xEF\xBB\xBF";  // some spreadsheet programs put it at the start of a file
  if (text.starts_with(byteOrder)) text.remove_prefix(byteOrder.size());
  std::vector<Line> lines;
  int number = 1;
  for (size_t at = 0; at < text.size();) {
    // A line starts with one empty cell, so a blank line has one cell and not none.
    Line& line = lines.emplace_back(Line{number, {""}});
    bool quoted = false;
    for (; at < text.size(); ++at) {
      const char c = text[at];
      // Taken anew for each letter, because adding a cell may move the others in memory.
      std::string& cell = line.cells.back();
      // Two quotes within a quoted cell stand for one: `"a ""b"""` is read as `a "b"`.
      if (c == '"' && quoted && at + 1 < text.size() && text[at + 1] == '"') {
        cell += '"';
        ++at;
      } else if (c == '"') {
        quoted = !quoted;
      } else if (c == ',' && !quoted) {
        line.cells.emplace_back();
      } else if (c == '\n' && !quoted) {
        break;
      } else if (c != '\r' || quoted) {
        // A line break within quotes belongs to the cell but still counts, so later lines keep
        // their true numbers. Outside quotes '\r' is dropped, which makes files with Windows line
        // ends work.
        number += c == '\n';
        cell += c;
      }
    }
    ++at;
    ++number;
  }
  return lines;
}

Source readSource(std::string_view csv, game::BasicCsv& table, std::vector<Complaint>& complaints) {
  const std::string file = sourceOf(table.name());
  const std::vector<Line> lines = parseCsv(csv);
  table.AnalysisCsv("");
  if (lines.empty()) {
    complaints.push_back({file, 0, "", "the file is missing or empty"});
    return {};
  }

  std::string names, types;
  for (const game::Column& column : table.columns()) {
    const size_t i = size_t(&column - table.columns().data());
    // Stops at the first column that is out of place, since those behind it would probably be
    // wrong as well. Extra columns at the end are caught by the count of cells below, which
    // includes the header.
    if (i >= lines[0].cells.size() || lines[0].cells[i] != column.name) {
      complaints.push_back({file, 1, column.name, "this column belongs at place " + std::to_string(i + 1)});
      return {};
    }
    names += (i ? "," : "") + std::string(column.name);
    types += std::string(i ? "," : "Uni:") + typeName(column.cell);
  }

  const size_t before = complaints.size();
  for (const Line& line : lines) {
    const size_t has = line.cells.size(), wanted = table.columns().size();
    if (has == wanted) continue;
    const char* why = has > wanted ? "a comma too many, or a text with commas that has no quotes"
                                   : "a comma is missing, or a quote isn't closed";
    complaints.push_back(
        {file, line.number, "", std::to_string(has) + " cells instead of " + std::to_string(wanted) + ": " + why});
  }
  // Only after all lines have been counted, so that each wrong one is reported in the same run.
  if (complaints.size() > before) return {};

  // These are the three lines that `header` counts below: names, types and the path of the source.
  Source source{names + "\n" + types + "\n" + file, {}};
  for (size_t i = 1; i < lines.size(); ++i) {
    source.text += '\n';
    for (const std::string& cell : lines[i].cells) {
      if (&cell != &lines[i].cells[0]) source.text += ',';
      source.text += game::escapeCommas(cell);
    }
  }
  constexpr int header = 3;
  std::vector<bool> lost(lines.size());
  for (game::Mistake& mistake : table.AnalysisCsv(source.text)) {
    const size_t line = size_t(mistake.line - header);
    complaints.push_back({file, lines[line].number, mistake.column, std::move(mistake.text)});
    if (mistake.lost) lost[line] = true;
  }
  for (size_t i = 1; i < lines.size(); ++i) {
    // Rows that the parser dropped get no entry, so that the entries keep step with the rows of
    // the table.
    if (!lost[i]) source.lines.push_back(lines[i].number);
  }
  return source;
}

}  // namespace content
