// The player's identity for the servers, and what the game reports about the player to the game server.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace game::GameUtils {

namespace Common {
std::string GetDeviceID();
std::string GetAccountID();  // the key for the player's data: the player's id, before the first login the device's id
}  // namespace Common

// Callbacks only run after success.
namespace User {
void DoRequestUserGetInfo(std::function<void()> callback = {});  // fetches the balances again
// A feature was unlocked or locked again.
void DoRequestUserUpdateSystemMask(int position, bool use, std::function<void()> callback = {});
void DoRequestUserGuideMask(uint64_t step, std::function<void()> callback = {});  // completed parts of the tutorial

// The player and the device as a JSON text, for a support page of our own. No page uses it yet: pages that open in a
// browser never learn who the player is.
std::string GetPlayerInfo();
}  // namespace User

// Only for developer builds and a developer's server. The callback learns whether the server accepted.
namespace Develop {
using Done = std::function<void(bool accepted)>;
void DoRequestLogin(uint64_t UserId, uint32_t type, Done callback = {});
// Gives or takes items. `restype` and `extra` are for servers that need more.
void DoRequestChangeResource(int num, int itemid, Done callback = {}, int restype = 0, std::string_view extra = "");
void DoRequestTools(std::string_view line, Done callback = {});  // see server/developer.cpp
}  // namespace Develop

}  // namespace game::GameUtils
