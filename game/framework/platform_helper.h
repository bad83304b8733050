// What the device takes away from panels, a notch above and a bar for gestures below; and how much it can do.
#pragma once

#include "engine/app/device.h"
#include "game/engine.h"

namespace game::PlatformHelper {

inline bool IsFringe() { return facts().insetTop > 0; }
inline float GetFringeHeight() { return IsFringe() ? -80.f : 0.f; }  // to be added to places in design units
inline float GetBottomHeight() { return IsFringe() ? 50.f : 0.f; }

inline bool GetFlagShip() { return facts().memoryMb > 10'000; }
inline bool GetLowPhone() { return facts().memoryMb < 4400; }
inline bool GetQualityLow() { return facts().memoryMb < 2200; }
inline bool IsSetToFrame30() { return GetLowPhone(); }  // then every other frame is drawn

}  // namespace game::PlatformHelper
