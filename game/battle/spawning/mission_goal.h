// How a mission is won before its last wave is over, if there is a way.
#pragma once

namespace game {

class Battle;

void WatchMissionGoal(Battle& battle);  // from now on

}  // namespace game
