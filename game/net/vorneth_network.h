// Reports battles to the game server: their start and their result. Both are stored until they have arrived, so a
// battle without a network counts later, once. Only the start of a daily run isn't stored: it waits for the answer.
#pragma once

#include <functional>

#include "game/battle/core/start_data.h"
#include "game/net/request_cache.h"

namespace game::VornethNetwork {

void DoGameStart(const GameStartData& start, std::function<void()> success = {}, std::function<void()> fail = {});

// A report counts once under its name, however often it arrives.
void DoGameEnd(const GameStartData& start, const GameOverData& over, const std::string& name = RequestCache::newName());
std::string ReportOf(const GameStartData& start, const GameOverData& over);  // the same as a text, to be stored …
void KeepReport(std::string_view text, const std::string& name);             // … and sent with the next login

}  // namespace game::VornethNetwork
