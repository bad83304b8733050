// Greys a button while there is no advert to watch. Who presses it is still told why.
#pragma once

#include "game/panels/widgets/button_ctrl.h"

namespace game {

class AdsButtonUtil : public Component {
 public:
  static void describe(Fields<AdsButtonUtil>& f) {
    f.need(FIELDS(AdsButtonUtil, AdsButton)).value(FIELDS(AdsButtonUtil, AdapterId, CheckTimeSec, IfIgnoreGray));
  }
  bool IfAdEnable() const { return canShowAds.value_or(false); }
  Calls<> OnChange;  // after the first look, and whenever it is otherwise

 protected:
  void enabled() override { timeCounter = CheckTimeSec; }
  void frame(float) override;

 private:
  Ref<ButtonCtrl> AdsButton;
  int AdapterId = 0;          // whose adverts: 1 has the best only
  float CheckTimeSec = 1;     // from look to look
  bool IfIgnoreGray = false;  // the button's looks are its panel's business
  std::optional<bool> canShowAds;
  float timeCounter = 0;
};

}  // namespace game
