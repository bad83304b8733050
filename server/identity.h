// Identifies the account that sends a request.
//
// An account is found by its player's name at a sign-in service, or else by the device. Every login creates a new
// token. Earlier tokens stay valid, since other requests may be under way while the game signs in again.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Proto::Common {
class CommonParams;
}

namespace server {

struct Server;

int64_t accountFor(Server& server, const Proto::Common::CommonParams& who);  // for a login: creates it if needed
std::string newToken(Server& server, int64_t account);

struct Asker {
  int64_t account = 0;
  int32_t code = 0;  // the error, if there is no account
};
int64_t ownerOf(Server& server, std::string_view token);                // 0: unknown token
Asker whoAsks(Server& server, const Proto::Common::CommonParams& who);  // for all other requests

}  // namespace server
