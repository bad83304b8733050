// What the screen of the device takes away from panels: a notch above, a bar for gestures below.
#pragma once

#include "engine/app/device.h"
#include "game/engine.h"

namespace game::PlatformHelper {

inline bool IsFringe() { return facts().insetTop > 0; }
inline float GetFringeHeight() { return IsFringe() ? -80.f : 0.f; }  // to be added to places in design units
inline float GetBottomHeight() { return IsFringe() ? 50.f : 0.f; }

}  // namespace game::PlatformHelper
