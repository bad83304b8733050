// Passes the game server's answers to everybody who needs them.
//
// Managers above the network add themselves with a constant in their own .cpp, before main():
//
//   AT_START(audience().loggedIn += Delegate<const UserLoginResponse&, bool>::to<&askForMails>());
//   AT_START(hear<ShopGetInfoResponse>([](const ShopGetInfoResponse& info) { … }));
#pragma once

#include "engine/base/at_start.h"
#include "engine/base/delegate.h"
#include "game/engine.h"
#include "game/protocol/messages.h"

namespace Proto {
namespace Activity {
class ActivityGetListResponse;
}
namespace Common {
class CommonData;
}
namespace User {
class UserLoginResponse;
}
}  // namespace Proto

namespace game {

struct Audience {
  Calls<> loginEnds;                                                  // with or without success
  Calls<const Proto::User::UserLoginResponse&, bool> loggedIn;        // and whether the player has changed
  Calls<const Proto::Activity::ActivityGetListResponse&> activities;  // current events and offers, after each login
  Calls<const Proto::Common::CommonData&, int> changed;               // after the player's data changed; the request
  Calls<const Message&> accepted;     // every answer with code 0, as soon as it is read, for any sender
  Calls<const std::string&> settled;  // name of a stored request that the server has accepted or refused
  Calls<bool> battleEnds;             // when the report is sent: whether the battle was won
};

inline Audience& audience() {  // constants of other files fill it, so it must exist before them
  static Audience only;
  return only;
}

template <class Answer, class F>
bool hear(F take) {  // only accepted answers of this type
  audience().accepted += Delegate<const Message&>::with({}, [take](const Message& answer) {
    if (const auto* wanted = dynamic_cast<const Answer*>(&answer)) take(*wanted);
  });
  return true;
}

}  // namespace game
