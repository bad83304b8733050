// The server's other interface: mails, announcements and the configuration document, as JSON.
//
// Rewards of mails and of game answers go to the same account, so both share the database and its transactions.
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
// Unknown paths give 404. The token is that of a login; the configuration needs none.
Page page(Server& server, std::string_view method, std::string_view path, std::string_view body,
          std::string_view token = {});

// If a title or text is a key of the `Language` table, the player reads it in the language used at that time.
void sendMail(Server& server, int64_t player, std::string_view title, std::string_view text,
              const std::vector<Count>& rewards);
void announce(Server& server, std::string_view title, std::string_view text);

}  // namespace server
