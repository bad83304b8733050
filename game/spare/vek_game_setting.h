// Effects that a weak device could omit. The game has no need for it: no panel has a blurred background.
#pragma once

namespace game::VekGameSetting {

inline bool UseBlur = true;  // for BlurCtrl in layout_parts.cpp

}  // namespace game::VekGameSetting
