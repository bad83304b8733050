// Requests that must reach the game server, even if it takes days: battles, purchases, unlocked features.
//
// Each request is stored as a frame without its access token, under a unique name. The server knows the name too, so a
// request that arrives twice counts once. Every account has its own list. All of it is stored twice, in the protected
// and in the plain settings, since it can't be replaced. Each change is written to the disk at once, without blocking a
// frame.
#pragma once

#include <deque>
#include <optional>
#include <string>
#include <string_view>

namespace game {

class RequestCache {
 public:
  void open(const std::string& account);    // replaces the current list by the account's
  void moveTo(const std::string& account);  // the player's account name has changed

  static std::string newName();
  void append(std::string_view frame, const std::string& name);  // does nothing if the name exists
  void remove(const std::string& name);
  int64_t failingFor(const std::string& name) const;  // seconds since the first call for it
  std::optional<std::string> frame(const std::string& name) const;

  const std::string& account() const { return account_; }
  const std::deque<std::string>& names() const { return names_; }  // the oldest first

 private:
  void save() const;

  std::string account_;
  std::deque<std::string> names_;
};

}  // namespace game
