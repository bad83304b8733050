// Services outside the game: they are started here, and the player is signed in to the games service of his device.
//
// None of them is on this device. The sign-in answers so in the next frame; in a developer build it can be told to
// succeed instead, as whoever stands in the setting Debug_GamesAccount.
#pragma once

#include <string>

#include "engine/app/routine.h"
#include "game/framework/singleton.h"

namespace game {

class SdkManager : public CInstance<SdkManager> {
 public:
  void Init();  // also asks for the remote configuration

  void Channel_Login();
  void GPLoginCancel() { m_gp_status = Status::Cancelled; }  // what comes afterwards doesn't count
  // The ids that his devices' games services know him by; an empty one changes nothing.
  static void channel_login_set_userid(const std::string& userid);
  static void channel_login_set_userid2(const std::string& value);
  // Nobody counts his sign-ins yet.
  static void GameCenter_add_login_count();
  static int GameCenter_get_login_count();
  static void GameCenter_clear_login_count();
  bool IsLoginDone() const { return m_gp_status > Status::Started; }

 private:
  enum class Status { None, Started, SignedIn, Failed, Cancelled = 10 };
  Routine SignIn();

  Status m_gp_status = Status::None;
};

}  // namespace game
