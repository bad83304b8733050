// Who asks.
//
// An account goes by the name that its player has with a sign-in channel, or else by the device. Every login gives a
// new token, and all earlier ones of the account stay good: the game sends kept requests again byte for byte.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Proto::Common {
class CommonParams;
}

namespace server {

struct Server;

int64_t accountFor(Server& server, const Proto::Common::CommonParams& who);  // for a login: made when there is none
std::string newToken(Server& server, int64_t account);

struct Asker {
  int64_t account = 0;
  int32_t code = 0;  // why not, when there is none
};
int64_t ownerOf(Server& server, std::string_view token);                // 0: it is none of ours
Asker whoAsks(Server& server, const Proto::Common::CommonParams& who);  // for everything else

}  // namespace server
