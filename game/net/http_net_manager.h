// The way to the game server and back.
//
// A request travels as one signed frame (game/protocol/frame.h), and its sender gets one answer, whatever happens: what
// goes wrong on the way comes back as an answer of the expected class, with a code from NotConnect down. A broken
// connection, an expired login or a number out of order is mended on the way. What an answer changes in the player's
// data is applied while it is read, before anybody hears of it. One that comes when another player has signed in counts
// as none.
//
// Requests that have to arrive are kept on the disk first (request_cache.h). They go out one after the other, the
// oldest first: when one more is made, before the next request that the player waits for, after each login, and every
// few seconds outside battles. One leaves the disk when the server has accepted or refused it; while there is no
// server, or it is busy with itself, all of them wait.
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

  // ifForce: the player waits for it: the screen is covered, and he is told what goes wrong. ifCache: it has to arrive,
  // and counts once under its name. The envelope is filled in here.
  void SendMessage(std::shared_ptr<Message> message, Answered callback, bool ifForce, bool ifCache,
                   const std::string& name = RequestCache::newName());
  void Keep(Message& message, const std::string& name);  // goes out with those that are kept

  bool TrySyncAllCache();  // sends what is kept; false when there is nothing, or it is on its way already
  void LogCachedQueue();   // what is kept, for developers
  bool IsSyncing() const { return IfCacheSyncing; }
  bool IsIdle() const { return underWay == 0 && !IfCacheSyncing; }

  bool Init(int moduleType) override;
  void Reset(int moduleType) override;

 private:
  struct Letter;
  using Mail = std::shared_ptr<Letter>;

  Routine deliver(Mail mail);
  Routine exchange(Mail mail);
  Routine sendKept(std::shared_ptr<bool> all, std::string why);
  RequestCache& cache();  // of whoever is signed in
  Mail readKept(const std::string& name);
  void finish(Letter& letter);

  RequestCache kept;                    // cache() sees to it that it is his
  std::map<std::string, Mail> waiting;  // those kept ones whose senders still wait, by their name in the cache
  int underWay = 0;                     // requests without an answer
  bool IfCacheSyncing = false;          // kept requests are on their way
};

}  // namespace game
