/*
 * Both events report the rewards in a server's answer as counts by kind of item. The harvest event
 * leaves these counts out if there is no answer or nothing was gained, instead of reporting a row
 * of zeros.
 */
#include "game/services/analytics/harvest_events.h"

#include "game/data/rules/hang_up.h"
#include "game/data/shop_records.h"
#include "game/protocol/common.pb.h"
#include "game/services/analytics/properties.h"
#include "game/services/analytics/tga_manager.h"

namespace game::SdkAnalytics {

using TGAManager::Track;

void Track_Harvest(std::string_view step, std::string_view result, std::string_view error, int power,
                   const Proto::Common::CommonData* got) {
  const Items gains = got ? toDropItems(got->reward()) : Items();
  Track("harvest", {{"step", step},
                    {"result", result},
                    {"error_code", error},
                    {"powers", power},
                    {"times", HangUpManager::Instance().GetQuickLeft()},
                    isAnything(gains) ? byKind(gains) : Properties()});
}

void Track_TrialBox_Get(int trial, const Proto::Common::CommonData& got) {
  // Shares its event with the chapter boxes in sdk_analytics.cpp, so the trial's number stands in
  // for the chapter, and difficulty and wave are filled with 0.
  Track(
      "chapter_get",
      {{"source", "挑戰關卡"}, {"chapter", trial}, {"difficulty", 0}, {"wave", 0}, byKind(toDropItems(got.reward()))});
}

}  // namespace game::SdkAnalytics
