// The small part of SQLite that the server needs.
//
// A statement must be a string literal; the compiler rejects others. So text from clients is never part of a statement
// and can only be bound to it. Each statement is prepared once and kept; don't run it again while you still read its
// rows.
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

struct Blob {  // binary data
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
  std::string text(int column = 0) const;  // also reads blobs

 private:
  sqlite3_stmt* statement_;
};

class Database {
 public:
  explicit Database(const std::filesystem::path& file);  // creates the file if it is missing
  ~Database() { close(); }
  Database(const Database&) = delete;
  void close();  // merges everything into the one file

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
  bool isReadOnly() const;

 private:
  sqlite3_stmt* prepare(Sql sql);
  static void bind(sqlite3_stmt*, int place, int64_t value);
  static void bind(sqlite3_stmt*, int place, std::string_view text);
  static void bind(sqlite3_stmt*, int place, Blob blob);

  sqlite3* file_ = nullptr;
  std::unordered_map<const char*, sqlite3_stmt*> prepared_;
};

// A transaction: without commit() everything since its creation is undone. Transactions can be nested.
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
