// The server's network interface: one port for game, mails and files, only on this machine.
//
//   PUT /                        frames of the game
//   /api/v1/…, /users/…          mails, announcements, configuration
//   GET /excel/VERSION/FILE      tables to download, from "files" in the server's folder; usually none
//   GET /bundles/VERSION/FILE    pictures, from there, too; tools/bundles creates them
#pragma once

#include <cstddef>
#include <memory>

namespace server {

struct Server;

class Web {
 public:
  explicit Web(Server& server, int port = 0, size_t connections = 256);  // port 0: any free one
  ~Web();                                                                // waits for running requests
  int port() const { return port_; }

 private:
  struct Listener;
  std::unique_ptr<Listener> listener_;
  int port_;
};

}  // namespace server
