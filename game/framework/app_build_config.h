// What the build decides once for all.
#pragma once

#include "engine/base/maths.h"

namespace game::AppBuildConfig {

// Developer builds log, and have what players must not: debug panels, test addresses, cheats. This answer is the only
// thing in which the two kinds of program differ; it stands in developer_build.cpp and player_build.cpp.
bool IsDebugBuild();

}  // namespace game::AppBuildConfig
