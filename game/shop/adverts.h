// Adverts that the player may watch for a reward.
//
// Nobody sells any here, so none is ever ready. In a developer build the setting Debug_Adverts makes them ready, and
// each counts as watched at once; so it is with the super month card, for everybody.
#pragma once

#include <functional>

#include "game/data/kept_offers.h"

namespace game::AdsPlatformHelper {

bool IsReady(AdsShowType place);  // and there are some left there today
bool TryShow(AdsShowType place,
             std::function<void()> onWatched);  // false: none is ready, and the player should be told

}  // namespace game::AdsPlatformHelper
