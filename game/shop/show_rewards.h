// The panel with what an offer has given, if that is anything. The player has it already.
#pragma once

#include "game/ui/framework/pop_data.h"

namespace Proto::Common {
class CommonData;
}

namespace game {

void showRewards(const Proto::Common::CommonData& changes, CommonRewardType type = CommonRewardType::eCommon);

}  // namespace game
