// The panel with what an offer has given, if that is anything. The player has it already.
#pragma once

namespace Proto::Common {
class CommonData;
}

namespace game {

void showRewards(const Proto::Common::CommonData& changes);

}  // namespace game
