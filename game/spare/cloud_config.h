// Two switches that the content server has for everybody, in "CloudConfig.json". Nothing reads them yet: what the game
// asks and offers goes by the configuration of the mail service (game/features/mail/remote_config_loader.h).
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

// Keeps what the server says for later runs, however it reads; false: it said nothing, and the last text stays.
Run TryDownloadCommonConfig(std::string server, std::function<void(bool came)> onFinish = {});
Run CheckCommonConfig(std::function<void(bool came)> onFinish = {});  // from the content server of this build
CloudConfig RemoteConfig();  // as it was kept; both are off as long as nothing can be read

}  // namespace CloudConfigManager
}  // namespace game
