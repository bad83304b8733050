/*
 * Runs prepared SQLite statements and throws when opening, preparing or stepping fails. Database
 * keeps each statement under the address of its literal, binds the values and hands it to a Rows,
 * which steps through the results and frees the statement for its next use when destroyed. A
 * Transaction is a savepoint, rolled back on destruction unless it was committed.
 */
#include "server/database.h"

#include <sqlite3.h>

namespace server {

namespace {

constexpr int Patience = 5000;  // ms to wait for another writer, such as the server of a game that was just killed

[[noreturn]] void fail(sqlite3* file, const std::string& what) {
  const std::string why = what + ": " + (file ? sqlite3_errmsg(file) : "no memory");
  const int code = file ? sqlite3_errcode(file) : SQLITE_NOMEM;
  // The plain code for this is the general SQLITE_IOERR, which other disk errors share, so only
  // the extended code can tell them apart.
  const bool isUnreadable = file && sqlite3_extended_errcode(file) == SQLITE_IOERR_CORRUPTFS;  // as by a bad sector
  // The statements are right, so a plain error means that the file has an impossible format.
  if (code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR || isUnreadable) {
    throw DamagedDatabase(why);
  }
  throw StorageError(why);
}

}  // namespace

Rows::~Rows() {
  // Without the reset the statement would stay busy and prepare would reject it. A reset keeps the
  // bound values, so they are cleared separately.
  sqlite3_reset(statement_);
  sqlite3_clear_bindings(statement_);
}

bool Rows::next() {
  const int result = sqlite3_step(statement_);
  if (result != SQLITE_ROW && result != SQLITE_DONE) fail(sqlite3_db_handle(statement_), sqlite3_sql(statement_));
  return result == SQLITE_ROW;
}

int64_t Rows::number(int column) const { return sqlite3_column_int64(statement_, column); }

std::string Rows::text(int column) const {
  const void* bytes = sqlite3_column_blob(statement_, column);
  // SQLite gives a null pointer for NULL and for an empty blob; both become an empty string.
  return bytes ? std::string(static_cast<const char*>(bytes), size_t(sqlite3_column_bytes(statement_, column))) : "";
}

Database::Database(const std::filesystem::path& file) {
  try {
    if (sqlite3_open(file.c_str(), &file_) != SQLITE_OK) fail(file_, file.string());
    sqlite3_busy_timeout(file_, Patience);
  } catch (...) {
    // The destructor doesn't run when a constructor throws, and SQLite usually leaves a handle to
    // close even if opening failed.
    close();
    throw;
  }
}

void Database::close() {
  // Statements go first, because SQLite won't close a file that still has some. The exchanges
  // leave nothing behind, so the destructor may call this again.
  for (const auto& [text, statement] : std::exchange(prepared_, {})) sqlite3_finalize(statement);
  sqlite3_close(std::exchange(file_, nullptr));
}

int64_t Database::lastId() const { return sqlite3_last_insert_rowid(file_); }
bool Database::isReadOnly() const { return sqlite3_db_readonly(file_, "main") == 1; }

sqlite3_stmt* Database::prepare(Sql sql) {
  // A reference into the map, so preparing fills the entry itself.
  sqlite3_stmt*& statement = prepared_[sql.text];
  if (!statement && sqlite3_prepare_v3(file_, sql.text, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr)) {
    fail(file_, sql.text);
  }
  if (sqlite3_stmt_busy(statement)) throw std::logic_error(std::string("still being read: ") + sql.text);
  return statement;
}

void Database::bind(sqlite3_stmt* statement, int place, int64_t value) { sqlite3_bind_int64(statement, place, value); }

void Database::bind(sqlite3_stmt* statement, int place, std::string_view text) {
  // A null pointer would bind NULL instead of empty text.
  sqlite3_bind_text(statement, place, text.data() ? text.data() : "", int(text.size()), SQLITE_TRANSIENT);
}

void Database::bind(sqlite3_stmt* statement, int place, Blob blob) {
  sqlite3_bind_blob(statement, place, blob.bytes.data() ? blob.bytes.data() : "", int(blob.bytes.size()),
                    SQLITE_TRANSIENT);
}

Transaction::~Transaction() {
  if (!open_) return;
  try {
    // Rolling back to a savepoint leaves it open, so it must be released too. All levels share one
    // name and SQLite takes the innermost, so nested transactions must end in reverse order.
    database_.run("ROLLBACK TO step");
    database_.run("RELEASE step");
  } catch (const StorageError&) {  // the disk is missing or full; SQLite rolls back by itself
  }
}

void Transaction::commit() {
  database_.run("RELEASE step");
  // Cleared only after the release worked; if that throws, the destructor still rolls back.
  open_ = false;
}

}  // namespace server
