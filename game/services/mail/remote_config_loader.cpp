/*
 * Keeps one parsed configuration in memory: the saved one at first, then whatever a request
 * brings.
 */
#include "game/services/mail/remote_config_loader.h"

#include "game/data/player_prefs.h"
#include "game/framework/glog.h"
#include "game/net/mail/mail_manager.h"

namespace game::RemoteConfigLoader {

static QuorvelCloudConfigData& config() {
  // Parsed at the first use, so the preferences must be readable by then.
  static auto current = QuorvelCloudConfigData::FromJson(PlayerPrefsMgr::QuorvelCloudConfigJson.Get());
  return current;
}

const QuorvelCloudConfigData& Config() { return config(); }

void RequestCloudConfig(std::function<void(bool)> done) {
  MailManager::GetConfig([=](const std::string* jsonStr, int code) {
    if (jsonStr) {
      GLog::Log("CloudConfig == Got Config {0}", *jsonStr);
      PlayerPrefsMgr::QuorvelCloudConfigJson.Set(*jsonStr);
      // Assigned in place, so references obtained from Config() see the new values.
      config() = QuorvelCloudConfigData::FromJson(*jsonStr);
    } else {
      GLog::LogError("RequestCloudConfig == Error {0}", code);
    }
    // Called after a failure too, with false; the old configuration then remains.
    if (done) done(jsonStr != nullptr);
  });
}

}  // namespace game::RemoteConfigLoader
