// A game without a game: asks the server and books what it is told, as the real one does.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "game/protocol/common.pb.h"
#include "game/protocol/messages.h"
#include "game/protocol/user.pb.h"
#include "server/player.h"
#include "server/server.h"

namespace server {

// A developer's server in a folder of its own, with fixed draws.
struct House {
  House();
  ~House();
  void restart();

  std::filesystem::path folder;
  std::unique_ptr<Server> server;
};

class Peer {
 public:
  using Send = std::function<Reply(const std::string& frame, const std::string& check, const std::string& guid)>;
  Peer(House& house, std::string device = "device-1");
  Peer(Send send, std::string signingText, std::string device);

  Proto::User::UserLoginResponse login();
  // The request's fields in protobuf's text form.
  std::unique_ptr<Message> ask(uint16_t request, const std::string& fields = "", const std::string& guid = "");
  std::unique_ptr<Message> askAgain(const std::string& guid = "");  // the same bytes
  template <class Answer>
  Answer get(uint16_t request, const std::string& fields = "") {
    return dynamic_cast<const Answer&>(*ask(request, fields));
  }
  // What an answer changed, "1-80 1101+3 +3010401": items, and equipment that came or went. With a code before it when
  // there is one.
  std::string tell(uint16_t request, const std::string& fields = "");

  std::string device, account, token, frame;
  int64_t id = 0;
  uint64_t transaction = 0;
  int status = 0;                // of the web
  std::map<int, int64_t> owned;  // items, with diamonds, gold and sparks
  Proto::Common::UserLevel level;
  Proto::Common::UserMission mission;
  std::map<uint64_t, Proto::Common::EquipmentDto> pieces;  // by row

 private:
  void apply(const Proto::Common::CommonData& block);
  void apply(const Proto::User::UserLoginResponse& login);

  Send send_;
  std::string signingText_;
};

}  // namespace server
