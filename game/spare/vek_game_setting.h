// Not used yet: effects that a weak device could omit. No panel has a blurred background.
#pragma once

namespace game::VekGameSetting {

inline bool UseBlur = true;  // for BlurCtrl in layout_parts.cpp

}  // namespace game::VekGameSetting
