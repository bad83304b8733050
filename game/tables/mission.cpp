/*
 * Works out the gold for a lost battle from the wave reached.
 */
#include "game/tables/mission.h"

#include <algorithm>

#include "game/tables/constants.h"

namespace game {

int goldForTrying(const MissionRow& mission, int wave) {
  const std::vector<int>& waves = mission.WavePool;
  const auto reached = std::ranges::find(waves, wave);
  const auto reward =
      std::ranges::find_if(mission.FinishReward, [](const auto& one) { return one[0] == Constant::ItemGoldId; });
  if (reached == waves.end() || reward == mission.FinishReward.end()) return 0;
  const int afterDefeat = (*reward)[1] * Constant::mission_fail_reward / 100;
  // With five waves and 100 gold after defeat, the third wave gives 100 * 2 / 4 = 50; max avoids
  // dividing by zero for a single wave.
  return int(afterDefeat * (reached - waves.begin()) / std::max<ptrdiff_t>(std::ssize(waves) - 1, 1));
}

}  // namespace game
