/*
 * Prints lines at once and hands them to the onLog handlers. The logging functions all end in
 * print(), which writes under a mutex; a line from the main thread then goes straight to the
 * handlers, while one from another thread waits for deliverLog(). Call that on the main thread,
 * since the handlers run on its caller's. The stamp and the least severity have no lock, so set
 * them before other threads log.
 */
#include "engine/base/log.h"

#include <unistd.h>

#include <cstdio>
#include <mutex>
#include <set>
#include <thread>
#include <vector>

namespace engine {

Calls<Severity, std::string> onLog;

namespace {

struct Line {
  Severity severity;
  std::string text;
};

std::mutex printing;
std::vector<Line> waiting;  // from other threads, for the handlers
Severity least = Severity::Plain;
std::string (*stamp)() = nullptr;
// Globals are initialised on the main thread, so this must stay a global.
const std::thread::id mainThread = std::this_thread::get_id();

const char* mark(Severity severity) {
  switch (severity) {
    case Severity::Warning:
      return "warning: ";
    case Severity::Error:
      return "error: ";
    case Severity::Exception:
      return "exception: ";
    default:
      return "";
  }
}

// "<color=red>…</color>" in the terminal's colours; if there is no terminal, only the text.
std::string coloured(std::string text) {
  static const bool isTerminal = ::isatty(STDOUT_FILENO) != 0;
  constexpr std::string_view end = "</color>";
  constexpr std::pair<std::string_view, const char*> colours[] = {{"<color=red>", "\033[91m"},
                                                                  {"<color=green>", "\033[92m"},
                                                                  {"<color=yellow>", "\033[93m"},
                                                                  {"<color=blue>", "\033[94m"}};
  for (const auto& [begin, code] : colours) {
    for (size_t at = 0; (at = text.find(begin, at)) != text.npos;) {
      text.replace(at, begin.size(), isTerminal ? code : "");
      if ((at = text.find(end, at)) == text.npos) break;
      text.replace(at, end.size(), isTerminal ? "\033[0m" : "");
    }
  }
  return text;
}

void print(Severity severity, const std::string& before, std::string_view text) {
  const bool main = std::this_thread::get_id() == mainThread;
  {
    const std::lock_guard guard(printing);
    std::printf("%s%s\n", before.c_str(), coloured(std::string(text)).c_str());
    std::fflush(stdout);
    // Handlers get the text with its colour tags, but without stamp and mark.
    if (!main) waiting.push_back({severity, std::string(text)});
  }
  // Outside the lock, so that a handler may log in turn; locking the mutex twice would hang.
  if (main) onLog(severity, std::string(text));
}

}  // namespace

void log(Severity severity, std::string_view text) {
  print(severity, (stamp ? stamp() + " " : "") + mark(severity), text);
}
void logAsItStands(Severity severity, std::string_view text) { print(severity, "", text); }

void report(Severity severity, std::string_view text) {
  // This relies on the order of the enum. After logFrom(Severity::Exception) the bound is still
  // Error, so errors pass.
  if (severity >= std::min(least, Severity::Error)) log(severity, text);
}

void reportOnce(Severity severity, std::string_view text) {
  static std::set<std::string, std::less<>> told;
  {
    const std::lock_guard guard(printing);
    // The severity isn't compared, and a text counts as told even if report() then drops it. The
    // lock must end before report(), because print() takes it again.
    if (!told.emplace(text).second) return;
  }
  report(severity, text);
}

void logFrom(Severity from) { least = from; }
void logOff() { least = Severity::Error; }
void setLogStamp(std::string (*with)()) { stamp = with; }
std::string logStamp() { return stamp ? stamp() : "00:00:00.000"; }

void deliverLog() {
  std::vector<Line> lines;
  {
    const std::lock_guard guard(printing);
    // Swapping keeps the lock short and lets handlers log; lines that other threads add meanwhile
    // wait for the next delivery.
    lines.swap(waiting);
  }
  for (const Line& line : lines) onLog(line.severity, line.text);
}

}  // namespace engine
