// The tables of the game, which are read once for all tests. A test's changes are undone before the next test.
#pragma once

#include <functional>
#include <stdexcept>

#include "game/tables/table.h"

namespace game {

void restoreTables();  // also in the middle of a test

// For changeRow() and changeTable().
void restoreLater(std::function<void()> restore);

// A row to be changed: changeRow(CsvAssistant::GetDropCsv(), 40002).DropId = …
template <class Row>
Row& changeRow(const Table<Row>& table, int id) {
  const auto find = [&table, id] { return const_cast<Row*>(table.GetRowByKey(id)); };
  Row* const row = find();
  if (!row) throw std::invalid_argument("There is no row " + std::to_string(id) + " in " + table.name() + ".");
  restoreLater([find, before = *row] {
    if (Row* const row = find()) *row = before;  // the table may have been read again
  });
  return *row;
}

void changeTable(const std::string& name, std::string_view text);  // all of its rows

}  // namespace game
