// What is made ready while the game starts, so that the first battle begins without a halt: all steps that announced
// themselves, side by side, each a little in every frame.
//
//   AT_START(ClassHelper::registerClass<PreloadBase, PreloadAtlas>(0));
#pragma once

#include "engine/base/delegate.h"
#include "game/resources/preload_base.h"

namespace game::PreloadManager {

extern Calls<float> Percent;  // once a frame: the share that is done
extern Calls<> LoadFinishEvent;

void StartLoad();

}  // namespace game::PreloadManager
