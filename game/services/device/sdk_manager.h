// External services: they are started here, and the player is signed in to the device's games service.
//
// This device has none of them, so the sign-in fails in the next frame. In a developer build the setting
// Debug_GamesAccount can name an account, and signing in then succeeds.
#pragma once

#include <string>

#include "engine/app/routine.h"
#include "game/framework/singleton.h"

namespace game {

class SdkManager : public CInstance<SdkManager> {
 public:
  void Init();  // also fetches the remote configuration

  void Channel_Login();
  void GPLoginCancel() { gpStatus_ = Status::Cancelled; }  // later answers are ignored
  // The player's ids in the games services of devices; empty ones are ignored.
  static void channel_login_set_userid(const std::string& userid);
  static void channel_login_set_userid2(const std::string& value);
  // The number of sign-ins is unused.
  static void GameCenter_add_login_count();
  static int GameCenter_get_login_count();
  static void GameCenter_clear_login_count();
  bool IsLoginDone() const { return gpStatus_ > Status::Started; }

 private:
  enum class Status { None, Started, SignedIn, Failed, Cancelled = 10 };
  Routine SignIn();

  Status gpStatus_ = Status::None;
};

}  // namespace game
