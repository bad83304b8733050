// The whole game in a battle, played by a script. Answers what that has printed, then the exit code.
//
// Beside the usual words it knows "tell", which prints how the battle stands: "levels 2, gold 60, paused": of all
// skills that the hero has.
#pragma once

#include <functional>
#include <string>

#include "game/battle/core/battle.h"

std::string playedInBattle(const std::string& script, const std::function<void(game::Battle&)>& atStart = {});
