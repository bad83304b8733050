// Prepares what the first battle needs while the game starts, so that it begins without a pause. All registered steps
// run side by side, each a little in every frame.
//
//   AT_START(ClassHelper::registerClass<PreloadBase, PreloadAtlas>(0));
#pragma once

#include "engine/base/delegate.h"
#include "game/resources/preload_base.h"

namespace game::PreloadManager {

extern Calls<float> Percent;  // once a frame: the completed share
extern Calls<> LoadFinishEvent;

void StartLoad();

}  // namespace game::PreloadManager
