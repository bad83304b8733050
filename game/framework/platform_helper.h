// The parts of the screen that panels can't use: a notch at the top and a bar for gestures at the bottom. Also how
// powerful the device is.
#pragma once

#include "engine/app/device.h"
#include "game/engine.h"

namespace game::PlatformHelper {

inline bool IsFringe() { return facts().insetTop > 0; }
inline float GetFringeHeight() { return IsFringe() ? -80.f : 0.f; }  // add it to positions in design units
inline float GetBottomHeight() { return IsFringe() ? 50.f : 0.f; }

inline bool GetFlagShip() { return facts().memoryMb > 10'000; }
inline bool GetLowPhone() { return facts().memoryMb < 4400; }
inline bool GetQualityLow() { return facts().memoryMb < 2200; }
inline bool IsSetToFrame30() { return GetLowPhone(); }  // draw only every other frame

}  // namespace game::PlatformHelper
