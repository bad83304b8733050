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

  void ChannelLogin();
  void GPLoginCancel() { gpStatus_ = Status::Cancelled; }  // later answers are ignored
  // The player's ids in the games services of devices; empty ones are ignored.
  static void ChannelLoginSetUserId(const std::string& userid);
  static void ChannelLoginSetUserId2(const std::string& value);
  // The number of sign-ins is unused.
  static void GameCenterAddLoginCount();
  static int GameCenterGetLoginCount();
  static void GameCenterClearLoginCount();
  bool IsLoginDone() const { return gpStatus_ > Status::Started; }

 private:
  enum class Status { None, Started, SignedIn, Failed, Cancelled = 10 };
  Routine SignIn();

  Status gpStatus_ = Status::None;
};

}  // namespace game
