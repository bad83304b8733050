// The second face of the server: mails, announcements and the configuration document, as JSON.
//
// A mail pays into the same account as a game answer, so both share the database and its transactions.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "server/player.h"

namespace server {

struct Server;

struct Page {
  int status;
  std::string text;
};
// For paths that it doesn't know: 404. The token is that of a login; the configuration is anybody's.
Page page(Server& server, std::string_view method, std::string_view path, std::string_view body,
          std::string_view token = {});

// A title or text that is a key of the `Language` table is read in the language that the player has by then.
void sendMail(Server& server, int64_t player, std::string_view title, std::string_view text,
              const std::vector<Count>& rewards);
void announce(Server& server, std::string_view title, std::string_view text);

}  // namespace server
