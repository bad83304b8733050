// Who the player is to the servers, and what the game tells the game server about him.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace game::GameUtils {

namespace Common {
std::string GetDeviceID();
std::string GetAccountID();  // what his things are kept under: the server's number for him, before that the device
}  // namespace Common

// Callbacks come after success only.
namespace User {
void DoRequestUserGetInfo(std::function<void()> callback = {});  // reads his balances anew
// A feature is open to him, or closed again.
void DoRequestUserUpdateSystemMask(int position, bool use, std::function<void()> callback = {});
void DoRequestUserGuideMask(uint64_t step, std::function<void()> callback = {});  // finished parts of the tutorial

// The player and his device as a JSON text, for a page of our own that helps him. No page asks for it yet: those that
// open in a browser are never told who he is.
std::string GetPlayerInfo();
}  // namespace User

// Answered by a server for developers alone, and sent by their builds alone. The callback hears whether it was done.
namespace Develop {
using Done = std::function<void(bool accepted)>;
void DoRequestLogin(uint64_t UserId, uint32_t type, Done callback = {});
// Gives items, or takes them. A server of one's own may want to know more.
void DoRequestChangeResource(int num, int itemid, Done callback = {}, int restype = 0, std::string_view extra = "");
void DoRequestTools(std::string_view line, Done callback = {});  // see server/developer.cpp
}  // namespace Develop

}  // namespace game::GameUtils
