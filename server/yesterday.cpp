#include "server/yesterday.h"

#include <chrono>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "server/database.h"

namespace server {

namespace fs = std::filesystem;

namespace {

fs::path copyOf(const fs::path& file) { return file.parent_path() / "yesterday.db"; }

bool isWhole(const fs::path& file) try {
  Database database(file);
  const auto answer = [&](Sql question) {
    Rows rows = database.read(question);
    return rows.next() ? rows.text() : "";
  };
  return answer("PRAGMA quick_check") == "ok" && answer("PRAGMA user_version") != "0";
} catch (const DamagedDatabase&) {
  return false;
}

auto day(fs::file_time_type time) { return std::chrono::floor<std::chrono::days>(time); }

}  // namespace

bool goBackIfDamaged(const fs::path& file) {
  const bool isNew = !fs::exists(file) && !fs::exists(copyOf(file));
  if (isNew || isWhole(file)) return false;
  for (const char* part : {"", "-wal", "-shm"}) {
    if (fs::exists(file.string() + part)) engine::keepAside(file.string() + part);
  }
  const fs::path copy = copyOf(file);
  if (fs::exists(copy) && !isWhole(copy)) engine::keepAside(copy);  // then the server starts with an empty database
  const auto bytes = engine::readFile(copy);
  return bytes && engine::writeFile(file, *bytes);
}

void copyOnceADay(Database& database, const fs::path& file) try {
  const fs::path copy = copyOf(file), unfinished = copy.string() + ".new";
  if (fs::exists(copy) && day(fs::last_write_time(copy)) == day(fs::file_time_type::clock::now())) return;
  if (!database.read("SELECT 1 FROM account").next()) return;
  fs::remove(unfinished);
  database.run("VACUUM INTO ?", unfinished.string());
  if (const auto bytes = engine::readFile(unfinished)) engine::writeFile(copy, *bytes);
  fs::remove(unfinished);
} catch (const std::exception& failure) {  // the disk may be full; the older copy stays
  std::fprintf(stderr, "%s\n", failure.what());
}

}  // namespace server
