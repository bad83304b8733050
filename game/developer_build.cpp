// Programs that contain this file are developer builds.
#include "game/framework/app_build_config.h"

bool game::AppBuildConfig::IsDebugBuild() { return true; }
