/*
 * Gathers the account, the device and the network type into one line of JSON, reading them afresh
 * at each call.
 */
#include "game/services/device/player_info.h"

#include <nlohmann/json.hpp>

#include "engine/app/device.h"
#include "game/data/player_prefs.h"
#include "game/net/account.h"
#include "game/net/network_manager.h"

namespace game::GameUtils::User {

std::string GetPlayerInfo() {
  const Facts& device = facts();
  // An ordered_json keeps the properties in the order written here, where plain json would sort
  // them by name. As each entry is a pair that begins with a string, the list becomes an object
  // and not an array. The sign-in id is included in full, so this text does not belong in logs or
  // events, which show only its end.
  return nlohmann::ordered_json{{"serveruserid", Common::GetAccountID()},
                                {"serveruseridsub", ""},
                                {"uuid", Common::GetDeviceID()},
                                {"platform", device.platform},
                                {"sdklogintype", "Android_GP"},
                                {"sdkloginid", PlayerPrefsMgr::ChannelLoginId.Get()},
                                {"devicemodel", device.model},
                                {"memorysize", device.memoryMb},
                                {"appversion", device.version},
                                {"operationsystem", device.system},
                                {"graphicsDeviceName", device.gpu},
                                {"nettype", NetworkManager::GetNetType()},
                                {"tga_deviceid", device.deviceId},  // the event log knows him by the same names
                                {"tga_distinctid", Common::GetAccountID()},
                                {"ip", nullptr}}
      .dump();
}

}  // namespace game::GameUtils::User
