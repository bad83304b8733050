// Analytics events for the night harvest and for the gifts of trials; see sdk_analytics.h.
#pragma once

#include <string_view>

namespace Proto::Common {
class CommonData;
}

namespace game::SdkAnalytics {

constexpr std::string_view Const_Power_Not_Enough = "POWER_NOT_ENOUGH";

void Track_Harvest(std::string_view step, std::string_view result = "", std::string_view error = "", int power = 0,
                   const Proto::Common::CommonData* got = nullptr);
void Track_TrialBox_Get(int trial, const Proto::Common::CommonData& got);

}  // namespace game::SdkAnalytics
