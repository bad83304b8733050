// Signing in to the game server, and what all requests have in common.
//
// Requests of single features are in requests.h. Code below the network sends requests with neighbours().ask, which
// also ends up here.
#pragma once

#include <functional>
#include <memory>

#include "game/protocol/messages.h"

namespace Proto {
namespace Activity {
class ActivityGetListResponse;
}
namespace User {
class UserLoginResponse;
}
}  // namespace Proto

namespace game {

enum class GameMode;

namespace NetworkManager {

using Failed = std::function<void(int code)>;
template <class Answer>
using Done = std::function<void(const Answer&)>;

void Init();  // watches the network, and sends stored requests when it comes back

bool IsNetConnect();
const char* GetNetType();
bool IsLogin();  // whether the player has signed in during this run

Proto::Common::CommonParams GetCommonParams();  // the sender's identity, for every request

struct LoginHears {
  Done<Proto::User::UserLoginResponse> loggedIn;
  Failed failed;
  Done<Proto::Activity::ActivityGetListResponse> activities;
  Failed activitiesFailed;
};
void Login(LoginHears hears = {}, bool showMask = false);
void TryLogin();  // does nothing in a battle
void CatchUp();   // signs in as soon as possible, since the server may have changes that the game doesn't know

// Signs in first if necessary. In a battle that isn't possible: the callback gets null. If the login fails, the
// callback doesn't run.
void TrySendMessage(std::shared_ptr<Message> message, std::function<void(const Message* answer)> callback,
                    bool isShowMask, bool isCache);

// Sends stored requests, once each time that the network comes back. The callback learns whether sending has begun.
void TrySyncCache(std::function<void(bool)> callback);

void DeleteAccount(std::function<void()> onDeleted, Failed onError);

// Applies the changes from the answer to this request, or from a mail, to the player's data.
constexpr int ByMail = -1;
void ApplyChanges(const Proto::Common::CommonData& changes, int request);

uint32_t GetBattleType(GameMode mode);  // the number for requests; throws for GameMode::None

}  // namespace NetworkManager
}  // namespace game
