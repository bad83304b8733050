// The game server: one database, and what steers it.
//
// answer() is a step from one signed frame to another. The web around it is in web.cpp; tests go either way.
#pragma once

#include <filesystem>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/random.h"
#include "server/database.h"

namespace server {

constexpr int64_t ADay = 86400;
constexpr int64_t dayOf(int64_t time) { return time / ADay; }
constexpr int64_t weekOf(int64_t day) { return (day + 3) / 7; }  // they begin on Mondays

// What a developer has ordered to go wrong with the next request of a kind.
struct Fault {
  enum Kind { DropBefore, DropAfterCommit, Code, Short, Delay } kind;
  int request;  // 0: whichever comes next
  int value;    // the code, or seconds
};

struct Reply {
  int status = 200;  // of the web
  std::string body = {};
  int delay = 0;     // seconds to wait before it is sent
  bool cut = false;  // break the connection in its place
};

struct Server {
  // Keeps its data in `folder`: the database, and the signing text, which only the owner of the files can read.
  explicit Server(const std::filesystem::path& folder);

  int64_t now() const;  // seconds since 1970

  std::filesystem::path folder;
  bool hasGoneBack;  // the database was damaged, and this is yesterday's
  Database database;
  std::string signingText;
  engine::Random dice;
  std::mutex busy;  // held by whoever uses any of this

  bool developer = false;  // answers 9001 to 9006 and takes test receipts
  int64_t ahead = 0;       // seconds that its clock was moved
  std::vector<Fault> faults;
  std::string configuration;  // JSON, for the mail library
};

// `check` and `guid` are the headers "VekCheck" and "messageGuid".
Reply answer(Server& server, std::string_view frame, std::string_view check, std::string_view guid = {});

}  // namespace server
