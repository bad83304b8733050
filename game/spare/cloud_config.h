// Two switches for all players, in "CloudConfig.json" on the content server. The game uses the configuration of the
// mail service instead (game/features/mail/remote_config_loader.h).
#pragma once

#include <functional>
#include <string>

#include "engine/app/routine.h"
#include "game/engine.h"
#include "game/storage/record.h"

namespace game {

struct CloudConfig {
  bool IfRateDialogEnable = false, IfGDPREnable = false;
  static constexpr auto members = std::tuple(FIELDS(CloudConfig, IfRateDialogEnable, IfGDPREnable));
};

namespace CloudConfigManager {

// Stores the server's text for later runs, even if it is invalid. false: no answer, the last text is kept.
Run TryDownloadCommonConfig(std::string server, std::function<void(bool came)> onFinish = {});
Run CheckCommonConfig(std::function<void(bool came)> onFinish = {});  // uses this build's content server
CloudConfig RemoteConfig();  // the stored one; both switches are off if it can't be read

}  // namespace CloudConfigManager
}  // namespace game
