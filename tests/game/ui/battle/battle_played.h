// Runs the whole game in a battle and plays a script. Returns what the script has printed, then the exit code.
//
// In addition to the usual words, scripts can use "tell". It prints the state of the battle: "levels 2, gold 60,
// paused". The levels are those of all skills that the hero has.
#pragma once

#include <functional>
#include <string>

#include "game/battle/core/battle.h"

std::string playedInBattle(const std::string& script, const std::function<void(game::Battle&)>& atStart = {});
