// What is fixed by the build.
#pragma once

#include "engine/app/run.h"
#include "game/engine.h"

namespace game::AppBuildConfig {

// Developer builds log, and contain what players must not have: debug panels, test addresses, cheats. This function is
// the only difference between the two programs; it is in developer_build.cpp and player_build.cpp.
bool IsDebugBuild();

// Screens at least as tall as the threshold have a notch. If the value is 0, no screen does.
constexpr float FringeAspectThreshold = 2339 / 1080.f, FringeAspectValue = 0;

inline vec2 DesignResolution() {  // 1080 wide, with the screen's aspect ratio
  const vec2 screen = started().screen;
  return {1080, screen.y / screen.x * 1080};
}

}  // namespace game::AppBuildConfig
