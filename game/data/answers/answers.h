// What the game server's answers change in the player's data, whether a page waits for them or not.
//
// The block of changes that most answers carry is applied while its answer is read: readMessage() of
// game/protocol/messages.h hands it over. All amounts in it are totals and take the place of what was there. Records
// that an answer lacks leave theirs as it is.
//
//   readMessage(bytes, answer, &GameUtils::HandelResponse::HandleResponse_CommonDataInternal);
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

namespace GameUtils::HandelResponse {

void HandleResponse_CommonDataInternal(const Proto::Common::CommonData& data);
void HandleResponse_UserCurrency(const Proto::Common::UserCurrency& currency);
void HandleResponse_UserLevel(const Proto::Common::UserLevel& level);
void HandleResponse_UserLife(const Proto::Common::UserLifeValue& power);  // and what has grown since

}  // namespace GameUtils::HandelResponse

// When it is another player than the one whose data lie here, all that belongs to that one is forgotten first
// (game/flow/another_player.cpp). Answers whether it was so. An answer without a user is none and changes nothing.
bool ApplyLogin(const Proto::User::UserLoginResponse& answer, const std::string& deviceId);

void ApplyUserInfo(const Proto::User::UserGetInfoResponse& answer);

}  // namespace game
