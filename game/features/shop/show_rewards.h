// Shows rewards that the player has received, on the rewards panel or without it. The player's data include them
// already.
#pragma once

#include "game/panels/item_fly.h"
#include "game/panels/pop_data.h"

namespace Proto::Common {
class CommonData;
}

namespace game {

void showRewards(const Proto::Common::CommonData& changes, CommonRewardType type = CommonRewardType::eCommon);

// If there are only currencies, they fly from `from` to their counters, so that the player can go on at once. Otherwise
// the panel opens and shows all of them.
void showGains(const std::vector<DropItemData>& gains, ItemFlyAmount amount, std::optional<vec3> from);

}  // namespace game
