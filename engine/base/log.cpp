#include "engine/base/log.h"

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

void print(Severity severity, const std::string& before, std::string_view text) {
  const bool main = std::this_thread::get_id() == mainThread;
  {
    const std::lock_guard guard(printing);
    std::printf("%s%s%.*s\n", before.c_str(), mark(severity), int(text.size()), text.data());
    std::fflush(stdout);
    if (!main) waiting.push_back({severity, std::string(text)});
  }
  if (main) onLog(severity, std::string(text));
}

}  // namespace

void log(Severity severity, std::string_view text) { print(severity, stamp ? stamp() + " " : "", text); }
void logAsItStands(Severity severity, std::string_view text) { print(severity, "", text); }

void report(Severity severity, std::string_view text) {
  if (severity >= std::min(least, Severity::Error)) log(severity, text);
}

void reportOnce(Severity severity, std::string_view text) {
  static std::set<std::string, std::less<>> told;
  {
    const std::lock_guard guard(printing);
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
    lines.swap(waiting);
  }
  for (const Line& line : lines) onLog(line.severity, line.text);
}

}  // namespace engine
