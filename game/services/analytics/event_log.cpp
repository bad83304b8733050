/*
 * Callers turn events into lines of JSON and add them to a buffer; a writer thread swaps the
 * buffer out and appends it to the file. lock_ is held briefly for the buffer, writing_ during the
 * disk work, so Flush also waits for a write in progress. Until Open has been called, events are
 * dropped.
 */
#include "game/services/analytics/event_log.h"

#include <fstream>

#include "engine/base/files.h"
#include "engine/base/log.h"

namespace game {

EventLog::~EventLog() { Close(); }

void EventLog::Open(std::filesystem::path to, Properties all) {
  Close();
  file_ = std::move(to);
  super_ = std::move(all);
  std::error_code failure;
  std::filesystem::create_directories(file_.parent_path(), failure);
  writer_ = std::jthread([this](const std::stop_token& stop) {
    std::unique_lock guard(lock_);
    while (wake_.wait(guard, stop, [this] { return isStale_ || !waiting_.empty(); })) {
      guard.unlock();
      write();
      guard.lock();
    }
  });
}

void EventLog::Close() {
  // Assigning an empty jthread stops the old one and joins it, so the thread no longer uses file_
  // when it is cleared below.
  writer_ = {};
  Flush();
  file_.clear();
  user_ = {};
  account_.clear();
}

void EventLog::SetUser(const Properties& known) {
  if (!IsOpen() || known.json == user_.json) return;
  user_ = known;
  append({{"user", known.json}, {"account", account_}});
}

void EventLog::Track(std::string_view event, const Properties& properties) {
  if (!IsOpen()) return;
  Json all = properties.json;
  // insert keeps names that are already there: the event's own properties win over the dynamic
  // ones, and those over super_.
  for (const Properties& more : {dynamic(), super_}) all.insert(more.json.begin(), more.json.end());
  append({{"event", event}, {"account", account_}, {"properties", std::move(all)}});
}

void EventLog::append(const Json& line) {
  const std::lock_guard guard(lock_);
  waiting_ += line.dump(-1, ' ', false, Json::error_handler_t::replace) + "\n";
  wake_.notify_one();
}

void EventLog::Flush() { write(); }

void EventLog::Forget() {
  user_ = {};
  account_.clear();
  const std::lock_guard guard(lock_);
  waiting_.clear();
  isStale_ = true;
  wake_.notify_one();
}

void EventLog::write() {
  const std::lock_guard turn(writing_);
  std::string lines;
  bool wasStale;
  {
    const std::lock_guard guard(lock_);
    lines.swap(waiting_);
    wasStale = std::exchange(isStale_, false);
  }
  std::error_code failure;
  // Removing comes before appending, so lines that were tracked after Forget survive.
  if (wasStale) std::filesystem::remove(file_, failure);
  if (lines.empty()) return;
  if (!(std::ofstream(file_, std::ios::app | std::ios::binary) << lines << std::flush)) {
    return reportOnce(Severity::Error, file_.string() + " can't be written");
  }
  if (std::filesystem::file_size(file_, failure) <= Most || failure) return;
  const std::string all = readFile(file_).value_or("");
  // Keeps about the last 2 MB, from the first line break in them on, so that the file starts with
  // a whole line.
  writeFile(file_, std::string_view(all).substr(all.find('\n', all.size() - Most / 2) + 1));
}

}  // namespace game
