/*
 * Tells whether a rewarded advert can be watched for a purpose, and shows it. Watch joins the two
 * steps: IsReady checks the daily count and loading, then TryShow plays the advert. A valid super
 * card counts as a loaded advert and makes TryShow grant the reward directly.
 */
#include "game/features/shop/adverts.h"

#include "game/data/neighbours.h"
#include "game/features/adverts/ads_request_helper.h"
#include "game/features/shop/month_cards.h"
#include "game/panels/show_tips.h"

namespace game::AdsPlatformHelper {

static bool isAnyLoaded(int adapterId) {
  const AdsAdapter* adapter = AdsRequestHelper::getRewardedAdapter(adapterId);
  return MonthCardManager::Instance().IsSuperCardValid() || (adapter && adapter->IsLoaded());
}

AT_START(neighbours().isAdapterLoaded = isAnyLoaded);

bool TryGetAdStatus(AdsShowType place, AdShowStatus& showStatus) {
  // The count is checked first: with none left the result is eShowOff, even if an advert is
  // loaded.
  showStatus = PlayerPrefsMgr::GetAdShowTimesLeft(place) < 1 ? AdShowStatus::eShowOff
               : neighbours().isAdLoaded()                   ? AdShowStatus::eAdsLoaded
                                                             : AdShowStatus::eAdsNotLoaded;
  return showStatus == AdShowStatus::eAdsLoaded;
}

bool IsReady(AdsShowType place) {
  AdShowStatus any;
  return TryGetAdStatus(place, any);
}

bool Watch(AdsShowType place, std::function<void()> onWatched, std::function<void()> onMissed) {
  return IsReady(place) && TryShow(place, std::move(onWatched), std::move(onMissed));
}

bool TryShow(AdsShowType place, std::function<void()> onWatched, std::function<void()> onMissed) {
  if (MonthCardManager::Instance().IsSuperCardValid()) {
    // Runs before TryShow returns; neither ad_source nor onShown is touched.
    if (onWatched) onWatched();
    return true;
  }
  AdsRequestHelper::ad_source = place;
  AdsAdapter* adapter = AdsRequestHelper::getRewardedAdapter();
  // onShown is looked up when the advert appears, so a handler set in the meantime is the one
  // called.
  const bool isShown = adapter && adapter->Show({.onShow = [place] { onShown()(place); },
                                                 .onWatched = std::move(onWatched),
                                                 .onMissed = std::move(onMissed)});
  if (!isShown) GameUtils::Tips::Show(ETips::Tips_AdNotReady);
  return isShown;
}

std::function<void(AdsShowType)>& onShown() {
  // Does nothing by default, so it can be called before a handler is set.
  static std::function<void(AdsShowType)> heard = [](AdsShowType) {};
  return heard;
}

}  // namespace game::AdsPlatformHelper
