// Configuration tables.
//
// A table is a file with one row a line. Its columns are declared once, beside the struct that holds a row:
//
//   struct BlockRow {
//     int ID;
//     float Scale;
//     static constexpr auto columns = table("Block", key("ID", &BlockRow::ID), col("Scale", &BlockRow::Scale));
//   };
//   class BlockCsv : public Table<BlockRow> {};
//
// Reader, checker and packer all go by this list. Members are named like their columns, of the types in cells.h.
// Rows are read once, at start, and nobody changes them: keep pointers to them as long as you like.
#pragma once

#include <cstring>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "game/tables/cells.h"

namespace game {

struct Column {
  const char* name;
  Cell cell;
  std::ptrdiff_t place;  // of the member in its row
};

// A column before the struct around it is complete: its member's place can't be a number yet.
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
    static_assert(sizeof whole == sizeof(std::ptrdiff_t));  // a pointer to a data member is its place in the struct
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

template <class Row, class T>
constexpr ColumnOf<Row> col(const char* name, T Row::*at) {
  return {name, at};
}
template <class Row, class T>
constexpr ColumnOf<Row> key(const char* name, T Row::*at) {  // always the first column; unique
  return {name, at};
}
template <class Row, class... More>
constexpr TableOf<Row, 1 + sizeof...(More)> table(const char* name, ColumnOf<Row> key, More... more) {
  return {name, {key, more...}};
}

// What a line of a table has wrong. `lost`: no value could stand in, so the row is left out.
struct Mistake {
  int line;  // from 1, the header's lines included
  std::string column, text;
  bool lost;
};

class BasicCsv {
 public:
  BasicCsv(const BasicCsv&) = delete;

  const std::string& name() const { return name_; }
  const std::vector<Column>& columns() const { return columns_; }

  // Takes the rows from a table's text, in place of those there are, and says what is wrong with it.
  std::vector<Mistake> AnalysisCsv(std::string_view text);
  // Reads the downloaded copy of the table when it is sound, else the one that came with the game.
  void InitCsv();

  size_t size() const { return size_; }
  const void* row(size_t index) const { return rows_ + index * rowSize_; }  // in file order
  const void* find(std::string_view key) const;
  const void* find(int key) const;

 protected:
  template <class Row, size_t N>
  explicit BasicCsv(const TableOf<Row, N>& table)
      : name_(table.name), columns_(table.columns, table.columns + N), rowSize_(sizeof(Row)) {}
  ~BasicCsv() = default;

 private:
  virtual void* resize(size_t rows) = 0;
  virtual void loaded() {}  // for tables with an index of their own

  std::string name_;
  std::vector<Column> columns_;
  size_t rowSize_, size_ = 0;
  char* rows_ = nullptr;
  std::unordered_map<std::string_view, uint32_t> index_;
  std::vector<std::string> keys_;
};

template <class Row>
class Table : public BasicCsv {
 public:
  Table() : BasicCsv(Row::columns) {}

  const Row* GetRowByKey(std::string_view key) const { return static_cast<const Row*>(find(key)); }
  const Row* GetRowByKey(int id) const { return static_cast<const Row*>(find(id)); }
  const std::vector<Row>& GetTable() const { return all_; }  // in file order

 private:
  void* resize(size_t rows) override {
    all_.resize(rows);
    return all_.data();
  }
  std::vector<Row> all_;
};

}  // namespace game
