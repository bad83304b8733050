// Greys a button while no advert is available. It can still be pressed, and the player is told why.
#pragma once

#include "game/panels/widgets/button_ctrl.h"

namespace game {

class AdsButtonUtil : public Component {
 public:
  static void describe(Fields<AdsButtonUtil>& f) {
    f.need(FIELDS(AdsButtonUtil, AdsButton)).value(FIELDS(AdsButtonUtil, AdapterId, CheckTimeSec, IfIgnoreGray));
  }
  bool IfAdEnable() const { return canShowAds_.value_or(false); }
  Calls<> OnChange;  // after the first check, and after each change

 protected:
  void enabled() override { timeCounter_ = CheckTimeSec; }
  void frame(float) override;

 private:
  Ref<ButtonCtrl> AdsButton;
  int AdapterId = 0;          // the adapter to ask; 1 only has the best adverts
  float CheckTimeSec = 1;     // seconds between checks
  bool IfIgnoreGray = false;  // the panel itself controls the button's look
  std::optional<bool> canShowAds_;
  float timeCounter_ = 0;
};

}  // namespace game
