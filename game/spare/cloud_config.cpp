/*
 * Downloads a small JSON text into the encrypted preferences and parses it anew at each reading,
 * so that the stored text is the only link between the two.
 */
#include "game/spare/cloud_config.h"

#include "engine/net/request.h"
#include "game/files/player_prefs_encrypt.h"
#include "game/framework/glog.h"
#include "game/net/network_global_define.h"
#include "game/storage/json_text.h"

namespace game::CloudConfigManager {

namespace {

constexpr const char* Key_CloudConfigJson = "Key_CloudConfigJson";

// The coroutine owns its copy of the address, since it goes on after the caller has returned. The
// file's path is appended as it is, so the address must end in a slash.
Routine download(std::string server, std::function<void(bool)> onFinish) {
  const Request config =
      ask({.address = server + "Common/Android/CloudConfig.json", .timeout = 4, .mostBytes = 1 << 20});
  co_await done(config);
  const bool came = config.outcome() == Outcome::Ok;
  if (came) PlayerPrefsEncrypt::SetString(Key_CloudConfigJson, config.body());
  if (onFinish) onFinish(came);
}

}  // namespace

Run TryDownloadCommonConfig(std::string server, std::function<void(bool)> onFinish) {
  return start(download(std::move(server), std::move(onFinish)));
}

Run CheckCommonConfig(std::function<void(bool)> onFinish) {
  return TryDownloadCommonConfig(NetworkGlobalDefine::CDN_URL(), std::move(onFinish));
}

CloudConfig RemoteConfig() {
  const std::string text = PlayerPrefsEncrypt::GetString(Key_CloudConfigJson);
  CloudConfig config;
  // Empty text counts as read and keeps the defaults without an error.
  const bool isRead = text.empty() || parseJsonText(text, [&](const JsonValue& value) { readStored(value, config); });
  if (!isRead) GLog::LogError("CloudConfig == Error : {0}", text);
  return config;
}

}  // namespace game::CloudConfigManager
