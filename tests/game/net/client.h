// A player with a separate game server: the real one, as a process.
#pragma once

#include "engine/app/device.h"
#include "engine/app/frame.h"
#include "engine/net/request.h"
#include "engine/scene/object.h"
#include "game/data/neighbours.h"
#include "game/data/player_prefs.h"
#include "game/net/account.h"
#include "game/net/http_net_manager.h"
#include "game/net/local_server.h"
#include "game/net/network_global_define.h"
#include "game/net/requests.h"
#include "tests/game/data/player.h"

// The base class is built first and destroyed last, so the player's own setup is in place before
// the network starts and still there while it is taken down.
struct Client : Player {
  Client() {
    game::protectedSettings().clear();
    game::readFacts();
    game::HttpNetManager::Instance().Reset(1);
    game::HttpNetManager::Instance().Init(1);
    game::neighbours().forgetPlayer();
    game::NetworkManager::Init();
  }
  // Routines stop before the objects they may work on are destroyed, and the server process goes
  // last.
  ~Client() {
    game::stopAllRoutines();
    game::destroyAll();
    game::LocalServer::stop();
  }

  // Runs at least one frame before asking, then goes on until no request is under way.
  void settle() {
    do {
      game::gameFrame();
    } while (!game::HttpNetManager::Instance().IsIdle());
  }
  void login() {
    game::NetworkManager::Login();
    settle();
  }
  void order(const std::string& line) {  // see server/developer.cpp
    // Capturing by reference works because settle() runs the answer in before this method returns.
    game::GameUtils::Develop::DoRequestTools(line, [&](bool done) { EXPECT_TRUE(done) << line; });
    settle();
  }
  static std::string kept() {  // the names of requests that wait for the server
    return game::protectedSettings().get<std::string>(game::GameUtils::Common::GetAccountID() + "_CACHEKEY");
  }
};
