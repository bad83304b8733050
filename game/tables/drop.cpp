/*
 * Looks up the groups of the Drop table by column name, through pointers to members.
 */
#include "game/tables/drop.h"

namespace game {

using GroupColumn = IntGroups DropRow::*;

static GroupColumn columnOf(std::string_view name) {
  if (name == "DropId_old") return &DropRow::DropId_old;
  if (name == "DropId") return &DropRow::DropId;
  if (name == "DifficultDropA") return &DropRow::DifficultDropA;
  return nullptr;
}

std::map<int, IntGroups> DropCsv::GetDrops(std::string_view names) const {
  std::map<int, IntGroups> drops;
  std::vector<std::string> columns;
  readCell(Cell::Texts, names, &columns);
  for (const std::string& name : columns) {
    const GroupColumn column = columnOf(name);
    if (!column) continue;
    for (const DropRow& row : GetTable()) {
      // Creates the row's entry even if its cell is empty. For "DropId|DifficultDropA", a row's
      // DropId groups come first, then those of DifficultDropA.
      IntGroups& all = drops[row.id];
      all.insert(all.end(), (row.*column).begin(), (row.*column).end());
    }
  }
  return drops;
}

// The result points into the table's own row, so it lasts only until the table is read again.
const IntGroups* DropCsv::GetDrops(std::string_view rowName, int rowKey) const {
  const GroupColumn column = columnOf(rowName);
  const DropRow* row = GetRowByKey(rowKey);
  return row ? &(row->*(column ? column : &DropRow::DropId)) : nullptr;
}

}  // namespace game
