/*
 * Answers whether a reward may be claimed at a place and, if so, posts the reward callback
 * straight away, since no advert is played.
 */
#include "game/shop/adverts.h"

#include "engine/app/frame.h"
#include "engine/base/settings.h"
#include "game/data/neighbours.h"
#include "game/framework/app_build_config.h"
#include "game/shop/month_cards.h"

namespace game::AdsPlatformHelper {

static bool isAnyLoaded() { return AppBuildConfig::IsDebugBuild() && settings().get<bool>("Debug_Adverts"); }

// The assignment is the purpose: it runs during static initialisation, and the comma operator
// supplies the value.
static const bool served = (neighbours().isAdLoaded = isAnyLoaded, true);

bool IsReady(AdsShowType place) {
  const bool isFree = MonthCardManager::Instance().IsSuperCardValid();
  return (isFree || isAnyLoaded()) && PlayerPrefsMgr::GetAdShowTimesLeft(place) > 0;
}

bool TryShow(AdsShowType place, std::function<void()> onWatched) {
  if (!IsReady(place)) return false;
  post(std::move(onWatched));
  return true;
}

}  // namespace game::AdsPlatformHelper
