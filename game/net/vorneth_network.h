// Tells the game server of battles: their start, and how they ended. No battle waits for that. Both are kept until they
// have arrived, so one that was played without network counts later, once.
#pragma once

#include <functional>

#include "game/battle/core/start_data.h"

namespace game::VornethNetwork {

void DoGameStart(const GameStartData& start, std::function<void()> success = {}, std::function<void()> fail = {});
void DoGameEnd(const GameStartData& start, const GameOverData& over);

}  // namespace game::VornethNetwork
