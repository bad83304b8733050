// Replaces an analytics service: it takes the same events, but writes them to a file on this device and sends nothing.
//
// Each line is a JSON object, either an event or new data about the player:
//
//   {"event":"open_window","account":"1000001","properties":{"windowid":"PAUSE","platform":"ANDROID",…}}
//   {"user":{"user_level":3,…},"account":"1000001"}
//
// A thread of its own writes the lines, so no frame waits for the disk. When the file is full, its older half is
// dropped.
#pragma once

#include <condition_variable>
#include <filesystem>
#include <functional>
#include <mutex>
#include <thread>

#include "game/services/analytics/properties.h"

namespace game {

class EventLog {
 public:
  ~EventLog();

  void Open(std::filesystem::path file, Properties super);  // super: properties of all events until Close()
  void Close();                                             // later events are dropped
  bool IsOpen() const { return !file_.empty(); }
  std::function<Properties()> dynamic;  // more properties for all events, computed for each

  void Login(const std::string& id) { account_ = id; }
  void SetUser(const Properties& known);  // only written if it has changed
  void Track(std::string_view event, const Properties& properties);

  void Flush();   // returns when everything is in the file
  void Forget();  // empties the file later, without blocking; also signs the player out

  static constexpr size_t Most = 4 << 20;  // bytes

 private:
  void append(const Json& line);
  void write();

  std::filesystem::path file_;
  Properties super_, user_;
  std::string account_;

  std::string waiting_;   // whole lines
  bool isStale_ = false;  // the file must be emptied first
  std::mutex lock_;       // for both
  std::mutex writing_;    // locked before `lock`, so that lines stay in order
  std::condition_variable_any wake_;
  std::jthread writer_;
};

}  // namespace game
