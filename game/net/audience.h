// Who hears what from the game server.
//
// Managers that stand above the network add themselves with a constant of their own .cpp, before main():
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
  Calls<const Proto::User::UserLoginResponse&, bool> loggedIn;        // and whether it is another player than before
  Calls<const Proto::Activity::ActivityGetListResponse&> activities;  // what is going on, after each login
  Calls<const Proto::Common::CommonData&, int> changed;               // in his data just now; and by which request
  Calls<const Message&> accepted;     // every answer with code 0, as soon as it was read, whoever asked
  Calls<const std::string&> settled;  // a kept request, by its name: the server has accepted or refused it
  Calls<bool> battleEnds;             // when its report goes out: whether it was won
};

inline Audience& audience() {  // constants of other files fill it, so it has to exist before them
  static Audience only;
  return only;
}

template <class Answer, class F>
bool hear(F take) {  // accepted answers of this one kind
  audience().accepted += Delegate<const Message&>::with({}, [take](const Message& answer) {
    if (const auto* wanted = dynamic_cast<const Answer*>(&answer)) take(*wanted);
  });
  return true;
}

}  // namespace game
