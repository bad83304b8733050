// All animations of the lucky dip share one id, so that the player can skip them together.
#pragma once

#include "engine/anim/sequence.h"
#include "game/engine.h"

namespace game {

inline constexpr const char* LOTTERY_TWEEN_ID = "LotteryPanelTween";

inline Sequence lotterySequence() { return sequence().real().id(LOTTERY_TWEEN_ID); }

}  // namespace game
