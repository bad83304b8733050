#include "game/net/local_server.h"

#include <fcntl.h>
#include <poll.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/app/run.h"
#include "engine/base/files.h"
#include "game/framework/app_build_config.h"
#include "game/framework/glog.h"

namespace game::LocalServer {

namespace {

constexpr int Patience = 20'000;  // ms, until it has read its tables

struct Running {
  std::string address;  // empty: not yet, or it could not
  bool tried = false;
  pid_t process = 0;
  int held = -1;  // its standard input: it ends with it, also when the game is killed
} running;

std::filesystem::path folder() { return dataFolder() / "server"; }

std::string firstLine(int from) {
  std::string line;
  pollfd output{from, POLLIN, 0};
  for (char letter; poll(&output, 1, Patience) > 0 && read(from, &letter, 1) == 1;) {
    if (letter == '\n') return line;
    line += letter;
  }
  return "";
}

void begin() {
  running.tried = true;
  const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "kestrune-server";
  std::string data = folder();
  std::vector<std::string> words = {program, "--attached", "--data", data};
  if (AppBuildConfig::IsDebugBuild()) words.push_back("--developer");
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);

  int input[2], output[2];
  if (pipe2(input, O_CLOEXEC) != 0 || pipe2(output, O_CLOEXEC) != 0) return;
  posix_spawn_file_actions_t channels;
  posix_spawn_file_actions_init(&channels);
  posix_spawn_file_actions_adddup2(&channels, input[0], STDIN_FILENO);
  posix_spawn_file_actions_adddup2(&channels, output[1], STDOUT_FILENO);
  const int failure = posix_spawn(&running.process, program.c_str(), &channels, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&channels);
  close(input[0]), close(output[1]);
  running.held = input[1];
  if (failure == 0) running.address = firstLine(output[0]);
  close(output[0]);
  if (running.address.empty()) GLog::LogError("the local server does not start: {0}", program);
}

const bool ends = atEnd(stop);

}  // namespace

std::string address() {
  const bool died = !running.address.empty() && waitpid(running.process, nullptr, WNOHANG) == running.process;
  if (died) {
    running.process = 0;
    stop();
  }
  if (!running.tried) begin();
  return running.address;
}

std::string signingText() {
  address();
  return readFile(folder() / "signing-text").value_or("");
}

void stop() {
  if (running.held >= 0) close(running.held);
  if (running.process > 0) {
    kill(running.process, SIGTERM);  // it commits before it answers, so there is nothing to wait for
    waitpid(running.process, nullptr, 0);
  }
  running = {};
}

}  // namespace game::LocalServer
