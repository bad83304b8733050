// Analytics events for the boxes that players open.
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
void BeginBox(const BoxOpening& opening);  // call it before the request: the next rewards are attributed to this box
void Track_Open_Box(std::string_view result, std::string_view error = "",
                    const Proto::Common::CommonData* got = nullptr);
const char* BoxSource();  // for the rewards of the last one

}  // namespace game::SdkAnalytics
