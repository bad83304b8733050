// What a weak device could do without. Nothing switches it off yet, and no panel has a blurred ground.
#pragma once

namespace game::VekGameSetting {

inline bool UseBlur = true;  // for BlurCtrl in layout_parts.cpp

}  // namespace game::VekGameSetting
