#include "server/yesterday.h"

#include <unistd.h>

#include <chrono>

#include "engine/base/files.h"
#include "server/database.h"

namespace server {

namespace fs = std::filesystem;

namespace {

fs::path copyOf(const fs::path& file) { return file.parent_path() / "yesterday.db"; }

bool isWhole(Database& database) {
  const auto passes = [&](Sql check) {
    Rows rows = database.read(check);
    return rows.next() && rows.text() == "ok";
  };
  // The others also compare indexes: the one by which players are found, and the one that repeats their numbers.
  return passes("PRAGMA quick_check") && passes("PRAGMA integrity_check(account)") &&
         passes("PRAGMA integrity_check(number)");
}

// The version of its tables, or 0 if it is damaged.
int64_t versionOf(const fs::path& file) try {
  Database database(file);
  if (!isWhole(database)) return 0;
  const bool forbidsWriting = database.isReadOnly() && access(file.c_str(), W_OK) == 0;  // by a wrong byte in its head
  Rows rows = database.read("PRAGMA user_version");
  return !forbidsWriting && rows.next() ? rows.number() : 0;
} catch (const DamagedDatabase&) {
  return 0;
}

auto day(fs::file_time_type time) { return std::chrono::floor<std::chrono::days>(time); }

}  // namespace

bool goBackIfDamaged(const fs::path& file, int64_t version) {
  const fs::path copy = copyOf(file);
  const bool hasCopy = fs::exists(copy);
  if (!hasCopy && !fs::exists(file)) return false;  // it is new
  const int64_t found = fs::exists(file) ? versionOf(file) : 0;
  // An unknown version may also be a wrong byte. Then the copy still has the right one.
  if (found == version || (found != 0 && !(hasCopy && versionOf(copy) == version))) return false;
  for (const char* part : {"", "-wal", "-shm"}) {
    if (fs::exists(file.string() + part)) engine::keepAside(file.string() + part);
  }
  if (hasCopy && versionOf(copy) == 0) engine::keepAside(copy);  // then the server starts with an empty database
  const auto bytes = engine::readFile(copy);
  // Otherwise the server would begin with an empty database, and tomorrow a copy of that would replace this copy.
  if (bytes && !engine::writeFile(file, *bytes)) throw StorageError("cannot write " + file.string());
  return bytes.has_value();
}

void copyOnceADay(Database& database, const fs::path& file) {
  const fs::path copy = copyOf(file), unfinished = copy.string() + ".new";
  try {
    if (fs::exists(copy) && day(fs::last_write_time(copy)) == day(fs::file_time_type::clock::now())) return;
    if (!database.read("SELECT 1 FROM account").next()) return;
    if (!isWhole(database)) throw DamagedDatabase(file.string() + " is damaged, so the next start replaces it");
    // With this index, isWhole() finds a wrong bit in the players' numbers. That only helps if there is a copy.
    database.run("CREATE INDEX IF NOT EXISTS number_again ON number (value, lasts)");
    fs::remove(unfinished);
    database.run("VACUUM INTO ?", unfinished.string());
    if (const auto bytes = engine::readFile(unfinished)) engine::writeFile(copy, *bytes);
  } catch (const std::exception& failure) {  // the older copy stays
    std::fprintf(stderr, "%s\n", failure.what());
  }
  std::error_code failure;
  fs::remove(unfinished, failure);  // otherwise it could keep the last room from the players' progress
}

}  // namespace server
