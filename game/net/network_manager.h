// Signing in to the game server, and everything that all requests to it have in common.
//
// Requests of single features are in requests.h. Whoever stands below the network asks by neighbours().ask, which ends
// here too.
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

void Init();  // watches the network, and sends what waited when it comes back

bool IsNetConnect();
const char* GetNetType();
bool IsLogin();  // was there one in this run

Proto::Common::CommonParams GetCommonParams();  // who asks, for every request

struct LoginHears {
  Done<Proto::User::UserLoginResponse> loggedIn;
  Failed failed;
  Done<Proto::Activity::ActivityGetListResponse> activities;
  Failed activitiesFailed;
};
void Login(LoginHears hears = {}, bool showMask = false);
void TryLogin();  // not in a battle
void CatchUp();   // signs in as soon as it can, since the server knows something that the game does not

// Signs in first when that wasn't done yet. In a battle it isn't, and there is no answer; nor is there one for a
// request whose login fails.
void TrySendMessage(std::shared_ptr<Message> message, std::function<void(const Message* answer)> callback,
                    bool isShowMask, bool isCache);

// Sends what is kept, once for each time that the network comes up. Told is whether it has begun.
void TrySyncCache(std::function<void(bool)> callback);

void DeleteAccount(std::function<void()> onDeleted, Failed onError);

// To the player's data, as the answer to this request says, or a mail.
constexpr int ByMail = -1;
void ApplyChanges(const Proto::Common::CommonData& changes, int request);

uint32_t GetBattleType(GameMode mode);  // as requests name it; throws for none

}  // namespace NetworkManager
}  // namespace game
