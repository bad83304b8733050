/*
 * Turns the comma-separated text of a table into an array of row structs, indexed by the text of
 * their first cell. InitCsv chooses the downloaded or the shipped text and hands it to
 * AnalysisCsv, which has the derived class allocate the rows through resize() and writes each cell
 * at its column's place. The find() functions look up a position in that array, and return null
 * for an unknown key.
 */
#include "game/tables/table.h"

#include <algorithm>
#include <charconv>

#include "engine/base/log.h"
#include "game/tables/csv_reader.h"

namespace game {

static constexpr size_t headerLines = 3;

std::vector<Mistake> BasicCsv::AnalysisCsv(std::string_view text) {
  std::vector<Mistake> mistakes;
  const std::vector<std::string_view> lines = split(text, '\n');
  index_.clear(), numbers_.clear();
  size_ = 0;
  if (lines.size() < headerLines) mistakes.push_back({int(lines.size()), "", "the header is cut off", true});

  const size_t most = lines.size() - std::min(lines.size(), headerLines);
  rows_ = static_cast<char*>(resize(most));
  // index_ holds views into these strings, so keys_ gets its full size here and must not grow in
  // the loop: moving a short string would leave its view dangling.
  keys_.assign(most, {});
  index_.reserve(most);
  for (size_t line = headerLines; line < lines.size(); ++line) {
    const std::vector<std::string_view> cells = split(lines[line], ',');
    const auto mistake = [&](const char* column, std::string text, bool lost) {
      mistakes.push_back({int(line + 1), column, std::move(text), lost});
      return lost;
    };
    if (cells.size() < columns_.size()) {
      // With 3 cells for 5 columns, this names the fourth column, the first without a cell.
      mistake(columns_[cells.size()].name, "the line ends before this column", true);
      continue;
    }
    bool lost = false;
    char* row = rows_ + size_ * rowSize_;  // the next row overwrites one that is left out
    for (size_t i = 0; i < columns_.size(); ++i) {
      const Column& column = columns_[i];
      const Fault fault = readCell(column.cell, ConvertCommaSymbol(cells[i]), row + column.place);
      if (fault) lost |= mistake(column.name, fault.text, fault.lost);
    }
    if (lost) continue;
    std::string& key = keys_[size_] = ConvertCommaSymbol(cells[0]);
    // The first row with a key wins. size_ stays as it is, so the next row takes this slot.
    if (!index_.emplace(key, uint32_t(size_)).second) {
      mistake(columns_[0].name, "a second row with the key " + key, true);
      continue;
    }
    int number = 0;
    std::from_chars(key.data(), key.data() + key.size(), number);
    // Only keys that to_string() writes the same way are numeric: "12" is, but "012" and "7&&2"
    // are parsed as 12 and 7 and differ as text.
    if (std::to_string(number) == key) numbers_.emplace(number, uint32_t(size_));
    ++size_;
  }
  // This only shrinks the array, so the rows stay in place and rows_ remains valid.
  resize(size_);
  loaded();
  return mistakes;
}

void BasicCsv::InitCsv() {
  const auto report = [&](const std::vector<Mistake>& mistakes, const char* copy) {
    for (const Mistake& mistake : mistakes) {
      const std::string column = mistake.column.empty() ? "" : ", column " + mistake.column;
      log(Severity::Error, copy + name_ + ", line " + std::to_string(mistake.line) + column + ": " + mistake.text);
    }
  };
  const std::string shipped = CsvReader::shipped(Path());
  if (const std::string served = CsvReader::downloaded(name_, shipped); !served.empty()) {
    const std::vector<Mistake> mistakes = AnalysisCsv(served);
    report(mistakes, "downloaded ");
    // One lost row rejects the whole download. The shipped text then replaces all rows, and
    // loaded() runs a second time.
    if (std::none_of(mistakes.begin(), mistakes.end(), [](const Mistake& mistake) { return mistake.lost; })) return;
  }
  report(AnalysisCsv(shipped), "");
}

const void* BasicCsv::find(std::string_view key) const {
  const auto found = index_.find(key);
  return found == index_.end() ? nullptr : row(found->second);
}

const void* BasicCsv::find(std::span<const std::string_view> keys) const {
  std::string joined;
  for (size_t i = 0; i < keys.size(); ++i) joined.append(i == 0 ? "" : "&&").append(keys[i]);
  return find(joined);
}

const void* BasicCsv::find(int key) const {
  const auto found = numbers_.find(key);
  return found == numbers_.end() ? nullptr : row(found->second);
}

}  // namespace game
