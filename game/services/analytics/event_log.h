// Stands where an analytics service would: it takes the same events, keeps them in a file on this device and sends
// nothing anywhere.
//
// A line is one JSON object, either an event or what has become known of the player:
//
//   {"event":"open_window","account":"1000001","properties":{"windowid":"PAUSE","platform":"ANDROID",…}}
//   {"user":{"user_level":3,…},"account":"1000001"}
//
// Lines are written by a thread of its own, so that no frame waits for the disk. When the file is full only its newer
// half stays.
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

  void Open(std::filesystem::path file, Properties super);  // super: what all events have, as long as it is open
  void Close();                                             // what comes afterwards is dropped
  bool IsOpen() const { return !file.empty(); }
  std::function<Properties()> dynamic;  // what all have as well, as it is at the time

  void Login(const std::string& id) { account = id; }
  void SetUser(const Properties& known);  // written when it has changed
  void Track(std::string_view event, const Properties& properties);

  void Flush();   // returns when all is in the file
  void Forget();  // empties it later, and nobody waits for that; nobody is signed in any more

  static constexpr size_t Most = 4 << 20;  // bytes

 private:
  void append(const Json& line);
  void write();

  std::filesystem::path file;
  Properties super, user;
  std::string account;

  std::string waiting;   // whole lines
  bool isStale = false;  // what is in the file goes before they come
  std::mutex lock;       // of both
  std::mutex writing;    // taken before it, so that lines stay in order
  std::condition_variable_any wake;
  std::jthread writer;
};

}  // namespace game
