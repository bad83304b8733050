#include "game/net/local_server.h"

#include <fcntl.h>
#include <poll.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "engine/app/run.h"
#include "engine/base/files.h"
#include "game/framework/app_build_config.h"
#include "game/framework/glog.h"

namespace game::LocalServer {

using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;

namespace {

constexpr auto Patience = 20s;           // time for reading its tables
constexpr auto HeadlessPatience = 600s;  // a repeatable run must not depend on how busy the machine is
constexpr auto ShortestPause = 1s, LongestPause = 60s, Ending = 1s;

struct Running {
  pid_t process = 0;
  int held = -1;    // its standard input: the server ends when this closes, even if the game is killed
  int output = -1;  // open until it has sent its first line, with the address
  Clock::time_point latest;
  std::string address, signingText;
} running;

Clock::time_point next;  // when to try again
std::chrono::seconds pause = ShortestPause;
bool hasGoneBack = false;

std::filesystem::path folder() { return dataFolder() / "server"; }

bool isGone(Clock::duration patience) {
  const auto latest = Clock::now() + patience;
  while (waitpid(running.process, nullptr, WNOHANG) == 0) {
    if (Clock::now() >= latest) return false;
    std::this_thread::sleep_for(2ms);
  }
  return true;
}

void drop() {
  for (const int channel : {running.held, running.output}) {
    if (channel >= 0) close(channel);
  }
  running = {};
}

void begin() {
  const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "kestrune-server";
  std::string data = folder();
  std::vector<std::string> words = {program, "--attached", "--data", data};
  if (AppBuildConfig::IsDebugBuild()) words.push_back("--developer");
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);

  int input[2], output[2];
  if (pipe2(input, O_CLOEXEC) != 0) return;
  if (pipe2(output, O_CLOEXEC) != 0) {
    close(input[0]), close(input[1]);
    return;
  }
  posix_spawn_file_actions_t channels;
  posix_spawn_file_actions_init(&channels);
  posix_spawn_file_actions_adddup2(&channels, input[0], STDIN_FILENO);
  posix_spawn_file_actions_adddup2(&channels, output[1], STDOUT_FILENO);
  pid_t process = 0;
  const bool begun = posix_spawn(&process, program.c_str(), &channels, nullptr, arguments.data(), environ) == 0;
  posix_spawn_file_actions_destroy(&channels);
  close(input[0]), close(output[1]);
  running = {begun ? process : 0, input[1], output[0], Clock::now() + Patience, "", ""};
}

void fail() {
  GLog::LogError("the local server does not start; it will be tried again in {0} s", pause.count());
  if (running.process > 0) kill(running.process, SIGKILL), isGone(Ending);
  drop();
  next = Clock::now() + pause;
  pause = std::min(pause * 2, std::chrono::seconds(LongestPause));
}

void bringUp() {
  if (running.process == 0) {
    if (Clock::now() < next || dataFolder().empty()) return;  // outside a run there is no data folder
    begin();
  }
  const std::chrono::milliseconds wait = started().headless && started().patient ? HeadlessPatience : 0s;
  pollfd output{running.output, POLLIN, 0};
  if (running.process > 0 && poll(&output, 1, int(wait.count())) == 0 && Clock::now() < running.latest) return;
  char text[256];  // the whole message arrives at once
  const ssize_t size = running.process > 0 && output.revents & POLLIN ? ::read(running.output, text, sizeof text) : 0;
  if (size <= 0) return fail();
  const std::string_view said(text, size_t(size));
  running.address = said.substr(0, said.find('\n'));
  running.signingText = readFile(folder() / "signing-text").value_or("");
  hasGoneBack |= said.find("yesterday") != said.npos;
  close(std::exchange(running.output, -1));
  pause = ShortestPause;
}

const bool ends = atEnd(stop);

}  // namespace

std::string address() {
  const bool died = !running.address.empty() && waitpid(running.process, nullptr, WNOHANG) == running.process;
  if (died) drop();
  if (running.address.empty()) bringUp();
  return running.address;
}

bool IsStarting() { return running.process > 0 && running.address.empty(); }

std::string signingText() {
  address();
  // If another process has started a server on this folder, it uses the same signing text.
  return running.signingText.empty() ? readFile(folder() / "signing-text").value_or("") : running.signingText;
}

bool HasGoneBack() { return hasGoneBack; }

// The server closes its database when its input ends. One that hangs is killed; its answers are on the disk already.
void stop() {
  if (running.process > 0) {
    close(std::exchange(running.held, -1));
    if (!isGone(Ending)) kill(running.process, SIGKILL), isGone(Ending);
  }
  drop();
  next = {};
  pause = ShortestPause;
}

}  // namespace game::LocalServer
