// All that moves in the lucky dip carries one id, so that the player can skip the whole show.
#pragma once

#include "engine/anim/sequence.h"
#include "game/engine.h"

namespace game {

inline constexpr const char* LOTTERY_TWEEN_ID = "LotteryPanelTween";

inline Sequence lotterySequence() { return sequence().real().id(LOTTERY_TWEEN_ID); }

}  // namespace game
