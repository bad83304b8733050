// Configuration tables.
//
// A table is a file with one row on each line. Declare its columns once, beside the struct for a row:
//
//   struct BlockRow {
//     int ID;
//     float Scale;
//     static constexpr auto columns = table("Block", FIELDS(BlockRow, ID, Scale));
//   };
//   class BlockCsv : public Table<BlockRow> {};
//
// Reader, checker and packer all use this list. Members have the names of their columns, and the types in cells.h. A
// member without a comment is either clear from its name or not used.
// Rows are read once, at the start, and never change: you can keep pointers to them.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "game/tables/columns.h"

namespace game {

// A mistake in a line of a table. lost: there was no default for the value, so the row is left out.
struct Mistake {
  int line;  // from 1, including the header
  std::string column, text;
  bool lost;
};

class BasicCsv {
 public:
  BasicCsv(const BasicCsv&) = delete;

  const std::string& name() const { return name_; }
  const std::vector<Column>& columns() const { return columns_; }

  // Replaces all rows by those in the text, and returns its mistakes.
  std::vector<Mistake> AnalysisCsv(std::string_view text);
  // Reads the downloaded copy of the table if it is valid, otherwise the one that came with the game.
  void InitCsv();

  size_t size() const { return size_; }
  const void* row(size_t index) const { return rows_ + index * rowSize_; }  // in file order
  const void* find(std::string_view key) const;
  const void* find(int key) const;
  const void* find(std::span<const std::string_view> keys) const;  // joined as in the first cell: "7&&2"

  std::string Path() const { return "CsvData/DynamicCsv/" + name_ + ".bytes"; }  // in the content folder

 protected:
  template <class Row, size_t N>
  explicit BasicCsv(const TableOf<Row, N>& table)
      : name_(table.name), columns_(table.columns, table.columns + N), rowSize_(sizeof(Row)) {}
  ~BasicCsv() = default;

 private:
  virtual void* resize(size_t rows) = 0;
  virtual void loaded() {}  // for tables that need an index of their own

  std::string name_;
  std::vector<Column> columns_;
  size_t rowSize_, size_ = 0;
  char* rows_ = nullptr;
  std::unordered_map<std::string_view, uint32_t> index_;
  std::unordered_map<int, uint32_t> numbers_;  // the same index for numeric keys, which battles look up often
  std::vector<std::string> keys_;
};

template <class Row>
class Table : public BasicCsv {
 public:
  Table() : BasicCsv(Row::columns) {}

  const Row* GetRowByKey(std::string_view key) const { return static_cast<const Row*>(find(key)); }
  const Row* GetRowByKey(int id) const { return static_cast<const Row*>(find(id)); }
  const Row* GetRowByKey(std::span<const std::string_view> keys) const { return static_cast<const Row*>(find(keys)); }
  const std::vector<Row>& GetTable() const { return all_; }  // in file order

 private:
  void* resize(size_t rows) override {  // std::vector's resize() takes long to compile for 67 types of rows
    if (rows > all_.size()) std::vector<Row>(rows).swap(all_);
    while (rows < all_.size()) all_.pop_back();
    return all_.data();
  }
  std::vector<Row> all_;
};

}  // namespace game
