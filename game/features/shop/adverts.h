// Adverts that the player may watch for a reward: a few a day for each purpose, counted by the server.
//
// With the super month card, the player gets the reward at once, without an advert.
#pragma once

#include <functional>

#include "game/data/kept_offers.h"

namespace game::AdsPlatformHelper {

// Whether an advert can be watched for this purpose now, or why not: none left today, or none loaded.
enum class AdShowStatus { eNone, eShowOff, eAdsNotLoaded, eAdsLoaded };
bool TryGetAdStatus(AdsShowType place, AdShowStatus& showStatus);
bool IsReady(AdsShowType place);

// False: none is ready, so tell the player. Otherwise one of the callbacks runs, once; onMissed: it was closed early.
bool Watch(AdsShowType place, std::function<void()> onWatched, std::function<void()> onMissed = {});
// The same, but doesn't check whether one is left today, and tells the player itself.
bool TryShow(AdsShowType place, std::function<void()> onWatched, std::function<void()> onMissed);

std::function<void(AdsShowType)>& onShown();  // for analytics

}  // namespace game::AdsPlatformHelper
