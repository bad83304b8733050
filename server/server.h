// The game server: one database and its settings.
//
// answer() turns one signed frame into another. web.cpp connects it to the network; tests use both ways.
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
constexpr int64_t weekOf(int64_t day) { return (day + 3) / 7; }  // weeks begin on Monday

// An error that a developer has ordered for the next request of a kind.
struct Fault {
  enum Kind { DropBefore, DropAfterCommit, Code, Short, Delay } kind;
  int request;  // 0: any request
  int value;    // the code, or seconds
};

struct Reply {
  int status = 200;  // HTTP status
  std::string body = {};
  int delay = 0;     // seconds to wait before sending
  bool cut = false;  // close the connection without an answer
};

struct Server {
  // Keeps its data in `folder`: the database and the signing text, which only the owner of the files can read.
  explicit Server(const std::filesystem::path& folder);

  int64_t now() const;  // seconds since 1970
  void beginDay();      // keeps a copy of the database on the first call of a day

  std::filesystem::path folder;
  bool hasGoneBack;  // the database was damaged and replaced by yesterday's
  Database database;
  std::string signingText;
  engine::Random dice;
  std::mutex busy;  // lock it while you use anything here

  bool developer = false;  // accepts developers' requests and test receipts
  int64_t ahead = 0;       // seconds added to its clock
  int64_t today = 0;       // the day of the last call of beginDay()
  std::vector<Fault> faults;
  std::string configuration;  // JSON, for the mail library
};

// `check` and `guid` are the headers "VekCheck" and "messageGuid".
Reply answer(Server& server, std::string_view frame, std::string_view check, std::string_view guid = {});

}  // namespace server
