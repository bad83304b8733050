#include "game/tables/mission.h"

#include <algorithm>

namespace game {

int goldForTrying(const MissionRow& mission, int wave) {
  constexpr int Gold = 2;
  const std::vector<int>& waves = mission.WavePool;
  const auto reached = std::ranges::find(waves, wave);
  const auto reward = std::ranges::find_if(mission.FinishReward, [](const auto& one) { return one[0] == Gold; });
  if (reached == waves.end() || reward == mission.FinishReward.end()) return 0;
  return int((*reward)[1] / 2 * (reached - waves.begin()) / std::max<ptrdiff_t>(std::ssize(waves) - 1, 1));
}

}  // namespace game
