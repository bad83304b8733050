// kestrune-server: the local game server as a separate program.
//
// It first prints its address. If the database was damaged and replaced by yesterday's, a second line says "yesterday".
// Callers may stop reading after that. With --attached it runs while its standard input is open, so it ends with the
// game that started it, however that ends.
#include <google/protobuf/stubs/logging.h>
#include <poll.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <string>

#include "engine/base/log.h"
#include "game/files/file_utils.h"
#include "game/tables/csv_assistant.h"
#include "server/server.h"
#include "server/web.h"

namespace {

constexpr const char* Usage =
    "kestrune-server [options]\n"
    "  --data FOLDER  where its data lies (~/.local/share/kestrune/server)\n"
    "  --port N       any free one when left out\n"
    "  --developer    takes orders and test receipts\n"
    "  --attached     ends with its standard input\n";

// Errors in tables are logged to standard error, so that the address is the first line of the output.
void readTables() {
  const int output = dup(STDOUT_FILENO);
  dup2(STDERR_FILENO, STDOUT_FILENO);
  game::CsvAssistant::Step();
  dup2(output, STDOUT_FILENO);
  close(output);
}

// Runs until standard input ends, or for ever.
void run(bool attached) {
  while (true) {
    pollfd input{attached ? STDIN_FILENO : -1, POLLIN, 0};
    char unread[256];
    if (poll(&input, 1, 1000) > 0 && read(STDIN_FILENO, unread, sizeof unread) <= 0) return;
    engine::deliverLog();
  }
}

}  // namespace

int main(int count, char** words) {
  std::filesystem::path data = std::filesystem::path(game::FileUtils::PlayersFolder()) / "server";
  int port = 0;
  bool developer = false, attached = false;
  for (int i = 1; i < count; ++i) {
    const std::string word = words[i];
    const char* value = i + 1 < count ? words[i + 1] : nullptr;
    if (word == "--developer") {
      developer = true;
    } else if (word == "--attached") {
      attached = true;
    } else if (value && word == "--data") {
      data = words[++i];
    } else if (value && word == "--port") {
      port = std::atoi(words[++i]);
    } else {
      std::fputs(Usage, stderr);
      return 2;
    }
  }

  google::protobuf::SetLogHandler(nullptr);  // it would log every damaged request
  std::signal(SIGPIPE, SIG_IGN);
  try {
    readTables();
    server::Server server(data);
    server.developer = developer;
    const server::Web web(server, port, attached ? 32 : 256);  // one game needs few, and fewer start faster
    std::printf("http://127.0.0.1:%d/\n%s", web.port(), server.hasGoneBack ? "yesterday\n" : "");
    std::fflush(stdout);
    run(attached);
    const std::lock_guard guard(server.busy);
    server.database.close();
    std::_Exit(0);  // doesn't wait for open connections
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "kestrune-server: %s\n", failure.what());
    return 1;
  }
}
