// A client without a game: it sends requests and records the answers, as the real game does.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "game/protocol/messages.h"
#include "server/player.h"
#include "server/server.h"
#include "tests/server/requests.h"

namespace server {

// A developer's server in a folder of its own, with fixed draws.
struct House {
  House();
  ~House();
  void restart();

  std::filesystem::path folder;
  std::unique_ptr<Server> server;
};

// A request with its fields in protobuf's text form, and what Peer::tell() has to return for it.
struct Step {
  uint16_t request;
  std::string fields, changes;
};
template <class Request>
uint16_t idOf() {
  return GetMessageId(Request::default_instance());
}
template <class Request>
Step step(std::string fields, std::string changes) {
  return {idOf<Request>(), std::move(fields), std::move(changes)};
}

class Peer {
 public:
  using Send = std::function<Reply(const std::string& frame, const std::string& check, const std::string& guid)>;
  Peer(House& house, std::string device = "device-1");
  Peer(Send send, std::string signingText, std::string device);

  Proto::User::UserLoginResponse login();
  // peer.ask<EquipUpgradeRequest>("count: 2 rowId: 7"); a guid is for requests that the game would keep.
  template <class Request>
  std::unique_ptr<Message> ask(const std::string& fields = "", const std::string& guid = "") {
    return ask(idOf<Request>(), fields, guid);
  }
  std::unique_ptr<Message> ask(uint16_t request, const std::string& fields, const std::string& guid = "");
  std::unique_ptr<Message> askAgain(const std::string& guid = "");  // the same bytes
  template <class Answer>
  Answer get(const std::string& fields = "") {  // by the request that it answers
    return dynamic_cast<const Answer&>(*ask(uint16_t(idOf<Answer>() - 1), fields));
  }
  // What an answer changed, "Diamonds -80, Weapon Pattern +3, Glow Darts q1 +1", by the names in the tables. If the
  // request was refused, the reason comes first.
  template <class Request>
  std::string tell(const std::string& fields = "") {
    return tell(idOf<Request>(), fields);
  }
  std::string tell(uint16_t request, const std::string& fields);
  void play(const std::vector<Step>& steps);  // expects the changes of each
  void own(std::initializer_list<Count> more);

  std::string device, account, token, frame;
  int64_t id = 0;
  uint64_t transaction = 0;
  int status = 0;                // of the HTTP answer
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
