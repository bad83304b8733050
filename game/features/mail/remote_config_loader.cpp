/*
 * Keeps the JSON of the last configuration in the player's prefs and parses it on demand, so a
 * fetched document takes effect at the next call of Config.
 */
#include "game/features/mail/remote_config_loader.h"

#include "game/data/player_prefs.h"
#include "game/features/mail/mail_manager.h"
#include "game/framework/glog.h"

namespace game::RemoteConfigLoader {

const QuorvelCloudConfigData& Config() {
  static std::string read;
  static QuorvelCloudConfigData current;
  const std::string kept = PlayerPrefsMgr::QuorvelCloudConfigJson.Get();
  // Parses only if the kept text has changed. The reference returned earlier stays valid and then
  // shows the new values.
  if (kept != read) current = QuorvelCloudConfigData::FromJson(read = kept);
  return current;
}

void RequestCloudConfig(std::function<void(bool)> done) {
  MailManager::GetConfig([=](const std::string* jsonStr, int code) {
    const bool isThere = jsonStr && code == 0;
    if (isThere) {
      GLog::Log("CloudConfig == Got Config {0}", *jsonStr);
      PlayerPrefsMgr::QuorvelCloudConfigJson.Set(*jsonStr);
    } else {
      GLog::LogError("RequestCloudConfig == Error {0}", code);
    }
    if (done) done(isThere);
  });
}

}  // namespace game::RemoteConfigLoader
