// Newer tables from the content server, fetched at each start before the tables are read:
//
//   co_await done(S3SendMgr::Send(server));
//
// The server has a list for each version of the game: its first line ends in the number of the tables, the others name
// the files that have changed. All of them are fetched before the first is kept, so a start finds either the old set or
// the new one. Whatever goes wrong, the game starts with the tables that it has.
#pragma once

#include <memory>
#include <string>

#include "engine/app/routine.h"

namespace game {

// Who fetches files. The address is his own, and so is his patience: 10 s without a byte end a file.
class ContentServer {
 public:
  struct File {
    bool done = false;
    int status = 0;            // of HTTP; 0: no answer
    std::string lastModified;  // the header
    std::string body;
  };
  virtual ~ContentServer() = default;
  virtual std::shared_ptr<const File> get(const std::string& path) = 0;
};

namespace S3SendMgr {

engine::Run Send(ContentServer& server);  // which outlives the run
std::string GetVersion();                 // of the downloaded tables; "0" without any

}  // namespace S3SendMgr
}  // namespace game
