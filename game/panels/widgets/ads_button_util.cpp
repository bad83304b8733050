/*
 * Polls the adapter in real time and acts only when its answer differs from the last one.
 */
#include "game/panels/widgets/ads_button_util.h"

#include "engine/app/frame.h"
#include "game/data/neighbours.h"

namespace game {

AT_START(registerComponent<AdsButtonUtil>("AdsButtonUtil"));

void AdsButtonUtil::frame(float) {
  if ((timeCounter_ += now().realDt) < CheckTimeSec) return;
  timeCounter_ = 0;
  const bool isLoaded = neighbours().isAdapterLoaded(AdapterId);
  // Before the first check canShowAds_ is empty, which equals neither answer, so that check is
  // always reported.
  if (canShowAds_ == isLoaded) return;
  canShowAds_ = isLoaded;
  if (!IfIgnoreGray) AdsButton->SetGray(!isLoaded);
  OnChange();
}

}  // namespace game
