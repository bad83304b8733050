/*
 * Finds accounts by name and proves them by tokens, both kept in the database. A login uses
 * `accountFor`, whose result `newToken` then ties to a fresh token. Other requests pass through
 * `whoAsks`, which accepts a token only for the very account that the request names.
 */
#include "server/identity.h"

#include <openssl/rand.h>

#include "engine/base/strings.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/digest.h"
#include "game/protocol/values.h"
#include "server/server.h"

namespace server {

using namespace game;
using Proto::Common::CommonParams;

namespace {

// The prefixes keep a device from matching an account with the same id.
std::string nameOf(const CommonParams& who) {
  return who.accountid().empty() ? "device " + who.deviceid() : "account " + who.accountid();
}

int64_t find(Server& server, const CommonParams& who) {
  Rows rows = server.database.read("SELECT id FROM account WHERE name = ?", nameOf(who));
  return rows.next() ? rows.number() : 0;
}

}  // namespace

int64_t accountFor(Server& server, const CommonParams& who) {
  Database& database = server.database;
  int64_t account = find(server, who);
  if (account == 0) {
    database.run("INSERT INTO account (name) VALUES (?)", nameOf(who));
    account = database.lastId();
  }
  // Renewed at each login, since `whoAsks` searches by device when a request has no token.
  database.run("UPDATE account SET device = ? WHERE id = ?", who.deviceid(), account);
  return account;
}

std::string newToken(Server& server, int64_t account) {
  std::string random(16, '\0');
  if (RAND_bytes(reinterpret_cast<uint8_t*>(random.data()), int(random.size())) != 1) {
    throw std::runtime_error("no randomness");
  }
  const std::string token = engine::toHex(random);
  // Only the digest is stored, so the token can't be read back later; `ownerOf` compares digests.
  server.database.run("INSERT INTO token (hash, player) VALUES (?, ?)", Blob{digest(token)}, account);
  return token;
}

int64_t ownerOf(Server& server, std::string_view token) {
  Rows rows = server.database.read("SELECT player FROM token WHERE hash = ?", Blob{digest(token)});
  return rows.next() ? rows.number() : 0;
}

Asker whoAsks(Server& server, const CommonParams& who) {
  const int64_t account = find(server, who);
  if (who.accesstoken().empty()) {  // the request was made before the first login
    if (account) return {account};
    Rows rows = server.database.read("SELECT max(id) FROM account WHERE device = ?", who.deviceid());
    // `max` yields a row even if no account matches, so the number is tested as well.
    return rows.next() && rows.number() ? Asker{rows.number()} : Asker{0, AccessTokenError};
  }
  if (account == 0 || ownerOf(server, who.accesstoken()) != account) return {0, LoginFail};
  return {account};
}

}  // namespace server
