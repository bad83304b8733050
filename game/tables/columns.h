// The list of a table's columns, beside the struct for its rows: table("Block", FIELDS(BlockRow, ID, …)). The first
// entry is the key: it must be the first column, and unique.
#pragma once

#include <cstring>

#include "engine/base/named.h"
#include "game/tables/cells.h"

namespace game {

struct Column {
  const char* name;
  Cell cell;
  std::ptrdiff_t place;  // offset of the member in its row
};

// A column before its row's struct is complete. The member's offset isn't a constant yet.
template <class Row>
struct ColumnOf {
  const char* name;
  union {
    int Row::*whole;
    float Row::*real;
    bool Row::*flag;
    std::string Row::*text;
    std::vector<int> Row::*wholes;
    std::vector<float> Row::*reals;
    std::vector<std::string> Row::*texts;
    IntGroups Row::*wholeGroups;
    FloatGroups Row::*realGroups;
    std::vector<vec3> Row::*points;
    JsonObject Row::*object;
    std::vector<JsonObject> Row::*objects;
  };
  Cell cell;

  constexpr ColumnOf(const char* name, int Row::*at) : name(name), whole(at), cell(Cell::Int) {}
  constexpr ColumnOf(const char* name, float Row::*at) : name(name), real(at), cell(Cell::Float) {}
  constexpr ColumnOf(const char* name, bool Row::*at) : name(name), flag(at), cell(Cell::Bool) {}
  constexpr ColumnOf(const char* name, std::string Row::*at) : name(name), text(at), cell(Cell::Text) {}
  constexpr ColumnOf(const char* name, std::vector<int> Row::*at) : name(name), wholes(at), cell(Cell::Ints) {}
  constexpr ColumnOf(const char* name, std::vector<float> Row::*at) : name(name), reals(at), cell(Cell::Floats) {}
  constexpr ColumnOf(const char* name, std::vector<std::string> Row::*at) : name(name), texts(at), cell(Cell::Texts) {}
  constexpr ColumnOf(const char* name, IntGroups Row::*at) : name(name), wholeGroups(at), cell(Cell::IntGroups) {}
  constexpr ColumnOf(const char* name, FloatGroups Row::*at) : name(name), realGroups(at), cell(Cell::FloatGroups) {}
  constexpr ColumnOf(const char* name, std::vector<vec3> Row::*at) : name(name), points(at), cell(Cell::Points) {}
  constexpr ColumnOf(const char* name, JsonObject Row::*at) : name(name), object(at), cell(Cell::Object) {}
  constexpr ColumnOf(const char* name, std::vector<JsonObject> Row::*at)
      : name(name), objects(at), cell(Cell::Objects) {}

  operator Column() const {
    static_assert(sizeof whole == sizeof(std::ptrdiff_t));  // the value of a pointer to a data member is its offset
    Column column{name, cell, 0};
    std::memcpy(&column.place, &whole, sizeof whole);
    return column;
  }
};

template <class Row, size_t N>
struct TableOf {
  const char* name;
  ColumnOf<Row> columns[N];
};

template <class Row, class... T>
constexpr TableOf<Row, sizeof...(T)> table(const char* name, Named<T Row::*>... columns) {
  return {name, {ColumnOf<Row>(columns.name, columns.place)...}};
}

}  // namespace game
