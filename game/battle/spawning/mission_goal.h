// Goals that win a mission before its last wave is over.
#pragma once

namespace game {

class Battle;

void WatchMissionGoal(Battle& battle);  // from now on

}  // namespace game
