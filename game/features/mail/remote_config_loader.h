// The configuration that the operators of the game can change at any time: update notices, consent, feature switches.
//
// The last configuration is kept. Until the first one arrives, the defaults apply: everything is off.
#pragma once

#include <functional>

#include "game/data/shop_records.h"

namespace game::RemoteConfigLoader {

const QuorvelCloudConfigData& Config();
void RequestCloudConfig(std::function<void(bool arrived)> done = {});

inline bool IsSuggestUpdate() { return Config().upgradeType == 1; }
inline bool IsForceUpdate() { return Config().upgradeType == 2; }

}  // namespace game::RemoteConfigLoader
