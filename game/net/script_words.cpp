// What the scripted player can do about the network:
//
//   offline                    # pulls the plug …
//   online
//   server next 10405 code 112   # an order to the local server; server/developer.cpp lists them
#include "engine/app/script.h"
#include "engine/net/request.h"
#include "game/engine.h"
#include "game/net/account.h"
#include "game/net/network_manager.h"

namespace game {

namespace {

Routine offline() {
  setOnline(false);
  co_return;
}
Routine online() {
  setOnline(true);
  co_return;
}

Routine server(Rest line) {
  co_await until(&NetworkManager::IsLogin);
  std::optional<bool> accepted;
  GameUtils::Develop::DoRequestTools(line.text, [&](bool done) { accepted = done; });
  const auto answered = [&] { return accepted.has_value(); };
  co_await until(answered);
  if (!*accepted) throw std::runtime_error("the server does not do that");
}

const bool known = word("offline", offline) && word("online", online) && word("server", server);

}  // namespace
}  // namespace game
