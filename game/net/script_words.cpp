// Commands for scripts that concern the network:
//
//   offline                    # unplugs the network …
//   online
//   late 2                     # delays each request from now on by this many seconds
//   server next 10405 code 112   # an order to the local server; server/developer.cpp lists them
//   kept                       # logs the requests that haven't reached the server yet
//   sign-in                    # fetches the server's data about the player
//   give 3010104 1               # an item and its count, or a piece of equipment
#include "engine/app/script.h"
#include "engine/net/request.h"
#include "game/engine.h"
#include "game/net/account.h"
#include "game/net/http_net_manager.h"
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
Routine late(float seconds) {
  setLateness(seconds);
  co_return;
}

Routine order(std::function<void(std::function<void(bool)>)> ask) {
  co_await until(&NetworkManager::IsLogin);
  std::optional<bool> accepted;
  ask([&](bool done) { accepted = done; });
  const auto answered = [&] { return accepted.has_value(); };
  co_await until(answered);
  if (!*accepted) throw std::runtime_error("the server does not do that");
}

Routine server(Rest line) {
  return order([=](auto done) { GameUtils::Develop::DoRequestTools(line.text, done); });
}
Routine give(int item, int count) {
  return order([=](auto done) { GameUtils::Develop::DoRequestChangeResource(count, item, done); });
}

Routine kept() {
  HttpNetManager::Instance().LogCachedQueue();
  co_return;
}

Routine signIn() {
  NetworkManager::CatchUp();
  co_return;
}

AT_START(word("offline", offline) && word("online", online) && word("late", late) && word("server", server) &&
         word("give", give) && word("kept", kept) && word("sign-in", signIn));

}  // namespace
}  // namespace game
