/*
 * Keeps the notes as finished text in a fixed buffer, rebuilt by prepare at every change, so that
 * the signal handler has nothing to do but write it to a file.
 */
#include "game/framework/crash_report.h"

#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <cstring>
#include <map>

#include "engine/app/device.h"
#include "engine/base/files.h"
#include "game/engine.h"

namespace game::CrashReport {

namespace {

// Sorted by key, and so is the report.
std::map<std::string, std::string> keys;

// Little can be done safely after a crash, so everything is prepared.
char file[1024], report[4096];
std::atomic<size_t> length = 0;
struct sigaction before[NSIG];

void fall(int signal) {
  sigaction(signal, &before[signal], nullptr);  // the failed instruction is repeated and reaches the previous handler
  const int out = ::open(file, O_WRONLY | O_CREAT | O_TRUNC, 0600);
  if (out < 0 || ::write(out, report, length) < 0) return;
  ::close(out);
}

void prepare() {
  std::string all;
  for (const auto& [key, value] : keys) all += key + ": " + value + "\n";
  // Notes beyond the size of the buffer are cut off at the end.
  length = std::min(all.size(), sizeof report);
  std::memcpy(report, all.data(), length);
}

}  // namespace

void Init() {
  const std::string path = dataFolder() / "crash.txt";
  // The last byte stays zero, so even a shortened path is terminated.
  std::strncpy(file, path.c_str(), sizeof file - 1);
  keys = {{"version", facts().version}, {"system", facts().system}};
  prepare();
  static bool isWatching = false;
  // Installing twice would store our own handler as the previous one, and fall would then restore
  // itself and repeat without end.
  if (std::exchange(isWatching, true)) return;
  struct sigaction ours = {};
  ours.sa_handler = fall;
  for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &ours, &before[signal]);
}

void SetKey(const std::string& key, std::string_view value) {
  keys[key] = value;
  prepare();
}

}  // namespace game::CrashReport
