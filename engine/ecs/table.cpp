/*
 * Stores the rows of one archetype as parallel arrays in a single block. Rows are added at the end
 * and a removed row is filled with the last one, so the arrays never have gaps, but a row number
 * is valid only until the next drop. Columns are sorted by kind, which lets values be copied from
 * a blueprint or another table in one pass.
 */
#include "engine/ecs/table.h"

#include <algorithm>
#include <cstring>

namespace engine::ecs {

// Most components are so small that a call of memcpy would cost more than the copy. So this copies the first and the
// last bytes, which may overlap in the middle.
static void copyValue(std::byte* to, const std::byte* from, uint32_t size) {
  const auto copyEnds = [&]<class Part>(Part first, Part last) {
    std::memcpy(&first, from, sizeof(Part)), std::memcpy(&last, from + size - sizeof(Part), sizeof(Part));
    std::memcpy(to, &first, sizeof(Part)), std::memcpy(to + size - sizeof(Part), &last, sizeof(Part));
  };
  if (size > 32) {
    std::memcpy(to, from, size);
  } else if (size >= 16) {
    copyEnds(std::array<uint64_t, 2>(), std::array<uint64_t, 2>());
  } else if (size >= 8) {
    // For 12 bytes, the two parts are bytes 0 to 7 and 4 to 11.
    copyEnds(uint64_t(), uint64_t());
  } else if (size >= 4) {
    copyEnds(uint32_t(), uint32_t());
  } else {
    for (uint32_t i = 0; i < size; ++i) to[i] = from[i];
  }
}

Table::Table(Kinds kinds) : kinds_(kinds) {
  columnOf_.fill(-1);
  for (int kind = 0; kind < mostKinds; ++kind) {
    if (!kinds.contain(kind) || sizeOf(kind) == 0) continue;
    // With at most 128 kinds the highest index is 127, which just fits into int8_t.
    columnOf_[size_t(kind)] = int8_t(columns_.size());
    columns_.push_back({kind, sizeOf(kind), nullptr});
  }
}

void Table::grow(int room) {
  // Rounds up to whole cache lines: 100 rows of 12 bytes are 1200 bytes and take 19 lines.
  const auto lines = [&](size_t size) { return (size * size_t(room) + sizeof(Line) - 1) / sizeof(Line); };
  size_t total = lines(sizeof(Entity));
  for (const Column& column : columns_) total += lines(column.size);
  auto memory = std::make_unique_for_overwrite<Line[]>(total);

  Line* next = memory.get();
  const auto move = [&](auto*& data, size_t size) {
    if (rows_ > 0) std::memcpy(next, static_cast<const void*>(data), size * size_t(rows_));
    data = reinterpret_cast<std::remove_reference_t<decltype(data)>>(next);
    next += lines(size);
  };
  move(entities_, sizeof(Entity));
  for (Column& column : columns_) move(column.data, column.size);
  // This frees the old block, so it must come after all arrays have been copied out of it.
  memory_ = std::move(memory);
  room_ = room;
}

int Table::append(int count) {
  const int first = rows_;
  // Must come before rows_ changes, since grow() copies rows_ rows from the old block.
  if (first + count > room_) grow(std::max({64, 2 * room_, first + count}));
  rows_ += count;
  return first;
}

void Table::set(int row, const Blueprint& blueprint) {
  const std::byte* values = blueprint.values();
  const bool all = blueprint.kinds() == kinds_;  // as for every new entity
  for (const Column& column : columns_) {
    if (!all && !blueprint.kinds().contain(column.kind)) continue;
    copyValue(column.data + size_t(row) * column.size, values, column.size);
    // Moves on only past components that the blueprint has. Tags need no step, as they have
    // neither a column nor bytes.
    values += column.size;
  }
}

// Both column lists are sorted by kind, so one walk through them finds all matches. Columns that
// only this table has stay unset.
void Table::take(int row, const Table& other, int from) {
  auto theirs = other.columns_.begin();
  for (const Column& column : columns_) {
    while (theirs != other.columns_.end() && theirs->kind < column.kind) ++theirs;
    if (theirs == other.columns_.end()) break;
    if (theirs->kind != column.kind) continue;
    copyValue(column.data + size_t(row) * column.size, theirs->data + size_t(from) * column.size, column.size);
  }
}

void Table::drop(int row) {
  const int last = --rows_;
  if (row == last) return;
  entities_[row] = entities_[last];
  for (const Column& column : columns_) {
    copyValue(column.data + size_t(row) * column.size, column.data + size_t(last) * column.size, column.size);
  }
}

}  // namespace engine::ecs
