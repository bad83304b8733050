// Adverts that the player may watch for a reward: a few a day at each place, counted by the server.
//
// With the super month card he gets the reward without one.
#pragma once

#include <functional>

#include "game/data/kept_offers.h"

namespace game::AdsPlatformHelper {

// Whether one can be watched there now, and why not: none left today, or none loaded.
enum class AdShowStatus { eNone, eShowOff, eAdsNotLoaded, eAdsLoaded };
bool TryGetAdStatus(AdsShowType place, AdShowStatus& showStatus);
bool IsReady(AdsShowType place);

// False: none is ready, and the player should be told. Else one of the two runs, once; missed: he closed it early.
bool TryShow(AdsShowType place, std::function<void()> onWatched, std::function<void()> onMissed = {});

std::function<void(AdsShowType)>& onShown();  // for who counts them

}  // namespace game::AdsPlatformHelper
