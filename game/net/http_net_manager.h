// Sends requests to the game server and receives its answers.
//
// A request is sent as one signed frame (game/protocol/frame.h), and its sender always gets exactly one answer: if
// sending fails, that is an answer of the expected class, with a code from NotConnect down. Lost connections, expired
// logins and wrong transaction numbers are handled here. Changes in an answer are applied to the player's data while it
// is read, before any callback runs. If another player has signed in meanwhile, the answer counts as failed.
//
// Requests that must arrive are first stored on the disk (request_cache.h). They are sent one after the other, the
// oldest first: when another one is added, before the next request that the player waits for, after each login, and
// every few seconds outside battles. A request is removed once the server has accepted or refused it. Without a server,
// or while it reports trouble of its own, all of them wait. If it keeps failing at the same request, the others pass it
// after a minute, and it is given up after a week.
#pragma once

#include <functional>
#include <map>
#include <memory>

#include "engine/app/routine.h"
#include "game/engine.h"
#include "game/framework/singleton.h"
#include "game/net/request_cache.h"
#include "game/protocol/messages.h"

namespace game {

class HttpNetManager : public SingleClass<HttpNetManager> {
 public:
  using Answered = std::function<void(const Message& answer)>;

  // ifForce: the player waits, so the screen is covered and errors are shown. ifCache: the request must arrive, and
  // counts once under its name. This function fills in the envelope.
  void SendMessage(std::shared_ptr<Message> message, Answered callback, bool ifForce, bool ifCache,
                   const std::string& name = RequestCache::newName());
  void Keep(Message& message, const std::string& name);  // stores a request, to be sent with the others

  bool TrySyncAllCache();  // sends stored requests; false if there are none, or they are being sent already
  void LogCachedQueue();   // lists stored requests, for developers
  bool IsSyncing() const { return isCacheSyncing_; }
  bool IsIdle() const { return underWay_ == 0 && !isCacheSyncing_; }

  bool Init(int moduleType) override;
  void Reset(int moduleType) override;

 private:
  struct GameRequest;
  using SharedRequest = std::shared_ptr<GameRequest>;
  struct Sending;

  Routine deliver(SharedRequest shared);
  Routine exchange(SharedRequest shared);
  Routine sendKept(std::shared_ptr<Sending> sending, std::string why);
  RequestCache& cache();  // of the player who is signed in
  SharedRequest readKept(const std::string& name);
  void finish(GameRequest& request);

  RequestCache kept_;                             // only use it through cache(), which switches to the current player
  std::map<std::string, SharedRequest> waiting_;  // stored requests whose senders still wait, by name
  int underWay_ = 0;                              // requests without an answer
  bool isCacheSyncing_ = false;                   // stored requests are being sent
};

}  // namespace game
