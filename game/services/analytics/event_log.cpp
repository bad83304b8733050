#include "game/services/analytics/event_log.h"

#include <fstream>

#include "engine/base/files.h"
#include "engine/base/log.h"

namespace game {

EventLog::~EventLog() { Close(); }

void EventLog::Open(std::filesystem::path to, Properties all) {
  Close();
  file = std::move(to);
  super = std::move(all);
  std::error_code failure;
  std::filesystem::create_directories(file.parent_path(), failure);
  writer = std::jthread([this](const std::stop_token& stop) {
    std::unique_lock guard(lock);
    while (wake.wait(guard, stop, [this] { return isStale || !waiting.empty(); })) {
      guard.unlock();
      write();
      guard.lock();
    }
  });
}

void EventLog::Close() {
  writer = {};
  Flush();
  file.clear();
  user = {};
  account.clear();
}

void EventLog::SetUser(const Properties& known) {
  if (!IsOpen() || known.json == user.json) return;
  user = known;
  append({{"user", known.json}, {"account", account}});
}

void EventLog::Track(std::string_view event, const Properties& properties) {
  if (!IsOpen()) return;
  Json all = properties.json;
  for (const Properties& more : {dynamic(), super}) all.insert(more.json.begin(), more.json.end());
  append({{"event", event}, {"account", account}, {"properties", std::move(all)}});
}

void EventLog::append(const Json& line) {
  const std::lock_guard guard(lock);
  waiting += line.dump(-1, ' ', false, Json::error_handler_t::replace) + "\n";
  wake.notify_one();
}

void EventLog::Flush() { write(); }

void EventLog::Forget() {
  user = {};
  account.clear();
  const std::lock_guard guard(lock);
  waiting.clear();
  isStale = true;
  wake.notify_one();
}

void EventLog::write() {
  const std::lock_guard turn(writing);
  std::string lines;
  bool wasStale;
  {
    const std::lock_guard guard(lock);
    lines.swap(waiting);
    wasStale = std::exchange(isStale, false);
  }
  std::error_code failure;
  if (wasStale) std::filesystem::remove(file, failure);
  if (lines.empty()) return;
  if (!(std::ofstream(file, std::ios::app | std::ios::binary) << lines << std::flush)) {
    return reportOnce(Severity::Error, file.string() + " can't be written");
  }
  if (std::filesystem::file_size(file, failure) <= Most || failure) return;
  const std::string all = readFile(file).value_or("");
  writeFile(file, std::string_view(all).substr(all.find('\n', all.size() - Most / 2) + 1));
}

}  // namespace game
