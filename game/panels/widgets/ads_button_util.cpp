// Greys a button while there is no advert to watch. Who presses it is still told why.
#include "game/data/neighbours.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

namespace {

class AdsButtonUtil : public Component {
 public:
  static void describe(Fields<AdsButtonUtil>& f) { f.need(FIELDS(AdsButtonUtil, AdsButton)); }

 protected:
  void frame(float) override {
    const bool isLoaded = neighbours().isAdLoaded();
    if (canShowAds != isLoaded) AdsButton->SetGray(!isLoaded);
    canShowAds = isLoaded;
  }

 private:
  Ref<ButtonCtrl> AdsButton;
  bool canShowAds = true;
};

AT_START(registerComponent<AdsButtonUtil>("AdsButtonUtil"));

}  // namespace
}  // namespace game
