// What something has given: on the panel of rewards, or without it. The player has it already.
#pragma once

#include "game/panels/item_fly.h"
#include "game/panels/pop_data.h"

namespace Proto::Common {
class CommonData;
}

namespace game {

void showRewards(const Proto::Common::CommonData& changes, CommonRewardType type = CommonRewardType::eCommon);

// Currencies fly from there to their counters, so that the next thing can be taken at once. Anything else opens
// the panel, which then shows all of it.
void showGains(const std::vector<DropItemData>& gains, ItemFlyAmount amount, std::optional<vec3> from);

}  // namespace game
