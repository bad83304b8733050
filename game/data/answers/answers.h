// Applies the game server's answers to the player's data, whether a page waits for them or not.
//
// Most answers carry a block of changes, which is applied while the answer is read: readMessage() of
// game/protocol/messages.h passes it on. All amounts in it are totals and replace the old ones. Records that are
// missing from an answer stay as they are.
//
//   readMessage(bytes, answer, &GameUtils::HandleResponse::HandleResponse_CommonDataInternal);
#pragma once

#include <string>

namespace Proto {
namespace Common {
class CommonData;
class UserCurrency;
class UserLevel;
class UserLifeValue;
}  // namespace Common
namespace User {
class UserGetInfoResponse;
class UserLoginResponse;
}  // namespace User
}  // namespace Proto

namespace game {

namespace GameUtils::HandleResponse {

void HandleResponse_CommonDataInternal(const Proto::Common::CommonData& data);
void HandleResponse_UserCurrency(const Proto::Common::UserCurrency& currency);
void HandleResponse_UserLevel(const Proto::Common::UserLevel& level);
void HandleResponse_UserLife(const Proto::Common::UserLifeValue& power);  // also adds what has grown since

}  // namespace GameUtils::HandleResponse

// If the answer is for another player than the stored data, everything of the old player is forgotten first
// (game/flow/another_player.cpp). Returns whether that happened. An answer without a user changes nothing and returns
// false.
bool ApplyLogin(const Proto::User::UserLoginResponse& answer, const std::string& deviceId);

void ApplyUserInfo(const Proto::User::UserGetInfoResponse& answer);

}  // namespace game
