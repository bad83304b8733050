// Tells the game server of battles: their start, and how they ended. Both are kept until they have arrived, so one that
// was played without network counts later, once. Only a daily run waits for the answer to its start, which isn't kept.
#pragma once

#include <functional>

#include "game/battle/core/start_data.h"
#include "game/net/request_cache.h"

namespace game::VornethNetwork {

void DoGameStart(const GameStartData& start, std::function<void()> success = {}, std::function<void()> fail = {});

// A report counts once under its name, however often it comes.
void DoGameEnd(const GameStartData& start, const GameOverData& over, const std::string& name = RequestCache::newName());
std::string ReportOf(const GameStartData& start, const GameOverData& over);  // the same as text, to be kept …
void KeepReport(std::string_view text, const std::string& name);             // … and sent with the next login

}  // namespace game::VornethNetwork
