// Requests that must reach the game server, if it takes days: battles, purchases, opened features.
//
// Each is kept as the frame that it was first sent as, under a name of its own that the server learns, too: one that
// comes twice counts once. Every account has a list of its own. Frames hold an access token, so they lie among the
// protected settings; each change goes to the disk at once, and no frame waits for it.
#pragma once

#include <deque>
#include <optional>
#include <string>
#include <string_view>

namespace game {

class RequestCache {
 public:
  void open(const std::string& account);    // its list takes the place of the one before
  void moveTo(const std::string& account);  // the player has got another name

  static std::string newName();
  void append(std::string_view frame, const std::string& name);  // once
  void remove(const std::string& name);
  std::optional<std::string> frame(const std::string& name) const;

  const std::string& account() const { return account_; }
  const std::deque<std::string>& names() const { return names_; }  // the oldest first

 private:
  void save() const;

  std::string account_;
  std::deque<std::string> names_;
};

}  // namespace game
