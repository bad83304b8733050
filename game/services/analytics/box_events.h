// What the game counts of the boxes that players open.
#pragma once

#include <string_view>

#include "game/protocol/values.h"

namespace Proto::Common {
class CommonData;
}

namespace game::SdkAnalytics {

struct BoxOpening {
  ShopBoxType box = ShopBoxType::eInvalid;
  ShopCostType cost = ShopCostType::eDiamond;
  int diamonds = 0;
};
void BeginBox(const BoxOpening& opening);  // before it is asked for: what comes next is out of this one
void Track_Open_Box(std::string_view result, std::string_view error = "",
                    const Proto::Common::CommonData* got = nullptr);
const char* BoxSource();  // of what the last one has brought

}  // namespace game::SdkAnalytics
