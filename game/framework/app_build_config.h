// What the build decides once for all.
#pragma once

#include "engine/app/run.h"
#include "game/engine.h"

namespace game::AppBuildConfig {

// Developer builds log, and have what players must not: debug panels, test addresses, cheats. This answer is the only
// thing in which the two kinds of program differ; it stands in developer_build.cpp and player_build.cpp.
bool IsDebugBuild();

// Screens at least as tall as the threshold have a notch; with a value of 0 none counts as one.
constexpr float FringeAspectThreshold = 2339 / 1080.f, FringeAspectValue = 0;

inline vec2 DesignResolution() {  // 1080 wide, in the screen's own shape
  const vec2 screen = started().screen;
  return {1080, screen.y / screen.x * 1080};
}

}  // namespace game::AppBuildConfig
