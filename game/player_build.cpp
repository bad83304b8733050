// Programs that contain this file are builds for players.
#include "game/framework/app_build_config.h"

bool game::AppBuildConfig::IsDebugBuild() { return false; }
