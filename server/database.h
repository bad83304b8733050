// SQLite, as little of it as the server needs.
//
// A statement is a literal: the compiler refuses one that is put together at run time, so what a client sends can only
// be bound to it. Each is prepared once and kept; it may not run again while its rows are still being read.
#pragma once

#include <cstdint>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>

struct sqlite3;
struct sqlite3_stmt;

namespace server {

struct Sql {
  consteval Sql(const char* literal) : text(literal) {}
  const char* text;
};

struct Blob {  // bytes that are no text
  std::string_view bytes;
};

struct StorageError : std::runtime_error {
  using std::runtime_error::runtime_error;
};
struct DamagedDatabase : StorageError {
  using StorageError::StorageError;
};

class Rows {
 public:
  explicit Rows(sqlite3_stmt* statement) : statement_(statement) {}
  Rows(const Rows&) = delete;
  ~Rows();
  bool next();
  int64_t number(int column = 0) const;
  std::string text(int column = 0) const;  // also of blobs

 private:
  sqlite3_stmt* statement_;
};

class Database {
 public:
  explicit Database(const std::filesystem::path& file);  // made when it isn't there
  ~Database() { close(); }
  Database(const Database&) = delete;
  void close();  // all of it lies in the one file then

  template <class... V>
  Rows read(Sql sql, const V&... values) {
    sqlite3_stmt* statement = prepare(sql);
    int place = 0;
    (bind(statement, ++place, values), ...);
    return Rows(statement);
  }
  template <class... V>
  void run(Sql sql, const V&... values) {
    read(sql, values...).next();
  }
  int64_t lastId() const;

 private:
  sqlite3_stmt* prepare(Sql sql);
  static void bind(sqlite3_stmt*, int place, int64_t value);
  static void bind(sqlite3_stmt*, int place, std::string_view text);
  static void bind(sqlite3_stmt*, int place, Blob blob);

  sqlite3* file_ = nullptr;
  std::unordered_map<const char*, sqlite3_stmt*> prepared_;
};

// Everything between its making and commit() happens, or nothing of it. They may lie inside each other.
class Transaction {
 public:
  explicit Transaction(Database& database) : database_(database) { database_.run("SAVEPOINT step"); }
  ~Transaction();
  void commit();

 private:
  Database& database_;
  bool open_ = true;
};

}  // namespace server
