/*
 * Opens the server's data folder and leaves a database with the current schema, so that a
 * constructed Server is ready for requests. The constructor's order matters: the folder must exist
 * before anything is read from it, and a damaged database must be replaced before it is opened.
 * The schema is made in one transaction and marked with a version, by which later starts recognise
 * it. The daily copy follows the server's own clock, which can run ahead of the system's.
 */
#include "server/server.h"

#include <openssl/rand.h>

#include <chrono>

#include "engine/base/files.h"
#include "engine/base/strings.h"
#include "server/yesterday.h"

namespace server {

namespace fs = std::filesystem;

namespace {

// Must equal the number that prepare() writes at its end; otherwise a database made by one start
// would be refused by the next.
constexpr int64_t Version = 1;
constexpr const char* Players = "players.db";

uint64_t anyNumber() {
  uint64_t number = 0;
  if (RAND_bytes(reinterpret_cast<uint8_t*>(&number), sizeof number) != 1) throw std::runtime_error("no randomness");
  return number;
}

// Sets the permissions even if the folder already exists. It returns the path so that the
// constructor can call it in its first initialiser, before the other members use the folder.
fs::path ownersOnly(const fs::path& folder) {
  fs::create_directories(folder);
  fs::permissions(folder, fs::perms::owner_all);
  return folder;
}

// 32 upper-case hexadecimal digits. The game reads them from this file, too.
std::string signingTextIn(const fs::path& folder) {
  const fs::path file = folder / "signing-text";
  if (const auto text = engine::readFile(file); text && text->size() == 32) return *text;
  // Two numbers are 16 bytes, which become 32 digits. A file of another length is replaced in the
  // same way as a missing one.
  const uint64_t numbers[] = {anyNumber(), anyNumber()};
  const std::string text = engine::toHex({reinterpret_cast<const char*>(numbers), sizeof numbers});
  if (!engine::writeFile(file, text, 0600)) throw StorageError("cannot write " + file.string());
  return text;
}

void prepare(Database& database) {
  database.run("PRAGMA journal_mode = WAL");
  database.run("PRAGMA synchronous = FULL");  // answered requests survive a power cut
  // SQLite keeps this setting per connection and ignores it inside a transaction, so it is set at
  // each start and before the tables are made. The cascades below depend on it.
  database.run("PRAGMA foreign_keys = ON");
  int64_t version = 0;
  {
    Rows rows = database.read("PRAGMA user_version");
    if (rows.next()) version = rows.number();
  }
  if (version == Version) return;
  if (version != 0) throw StorageError("the database was made by a later version");

  // The tables and user_version are committed together. If the process dies halfway, the version
  // is still 0 and the next start begins again.
  Transaction step(database);
  database.run("CREATE TABLE account (id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT UNIQUE, device TEXT)");
  // The game recognises another account only by its id, so ids are never reused, not even by another database.
  database.run("INSERT INTO sqlite_sequence (name, seq) VALUES ('account', ?)",
               int64_t(10'000'000 + anyNumber() % 900'000'000));
  database.run(
      "CREATE TABLE token (hash BLOB PRIMARY KEY, player INTEGER REFERENCES account ON DELETE CASCADE) WITHOUT ROWID");
  database.run(
      "CREATE TABLE number (player INTEGER REFERENCES account ON DELETE CASCADE, name TEXT, id INTEGER, lasts INTEGER,"
      " value INTEGER, PRIMARY KEY (player, name, id)) WITHOUT ROWID");
  database.run(
      "CREATE TABLE answered (player INTEGER REFERENCES account ON DELETE CASCADE, name TEXT, fields BLOB, answer BLOB,"
      " at INTEGER, PRIMARY KEY (player, name)) WITHOUT ROWID");
  database.run(
      "CREATE TABLE mail (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER REFERENCES account ON DELETE CASCADE,"
      " title TEXT, text TEXT, begins INTEGER, rewards TEXT, read INTEGER DEFAULT 0, claimed INTEGER DEFAULT 0)");
  database.run(
      "CREATE TABLE announcement (id INTEGER PRIMARY KEY AUTOINCREMENT, title TEXT, text TEXT, begins INTEGER)");
  database.run("CREATE INDEX account_device ON account (device)");
  // Deleting an account cascades by player. The tables number and answered find it through their
  // primary keys; token and mail need an index of their own.
  database.run("CREATE INDEX token_player ON token (player)");
  database.run("CREATE INDEX mail_player ON mail (player)");
  database.run("PRAGMA user_version = 1");
  step.commit();
}

}  // namespace

Server::Server(const fs::path& folder)
    : folder(ownersOnly(folder)),
      hasGoneBack(goBackIfDamaged(folder / Players, Version)),
      database(folder / Players),
      signingText(signingTextIn(folder)),
      dice(anyNumber()) {
  prepare(database);
  beginDay();
  configuration = R"({"daily_mission":true,"month_gift":true,"month_card":true,"achievement":true,"upgradeType":0,)"
                  R"("IfShowGDPR":false,"IfShowRate":false,"IfShowDeleteAccount":true})";
}

int64_t Server::now() const {
  using namespace std::chrono;
  return duration_cast<seconds>(system_clock::now().time_since_epoch()).count() + ahead;
}

void Server::beginDay() {
  // The exchange stores the new day and compares the old one. `today` starts at 0, so the first
  // call after a start also reaches copyOnceADay().
  if (std::exchange(today, dayOf(now())) != dayOf(now())) copyOnceADay(database, folder / Players);
}

}  // namespace server
