/*
 * Lets a button show a rewarded advert and passes the outcome to callbacks. SetData() must come
 * first, since it creates the control; EnableCtrl() then opens it for rewards. A click shows the
 * advert if one is loaded, and frame() greys the button while none is.
 */
#include "game/spare/ads_button_ctrl.h"

#include "engine/app/frame.h"
#include "game/features/adverts/ads_request_helper.h"
#include "game/framework/glog.h"
#include "game/panels/show_tips.h"

namespace game {

bool AdCallbackControl::Show(int adapterId) {
  const AdsAdapter* adapter = AdsRequestHelper::getRewardedAdapter(adapterId);
  // The captured pointer keeps the control alive as long as the callback exists, even if the
  // button is gone.
  const auto missed = [control = shared_from_this()] {
    if (!control->isRewarded_ && control->onAdClose) control->onAdClose();
  };
  return adapter &&
         adapter->Show({.onWatched = [control = shared_from_this()] { control->OnReward(); }, .onMissed = missed});
}

void AdCallbackControl::OnReward() {
  // Reached before Init() or after DeInit(); the reward is logged and dropped.
  if (!isOpen_) return GLog::LogError("{0} onReward: close but onReward!!!", int(source_));
  isRewarded_ = true;
  if (onReward) onReward();
}

AT_START(registerComponent<AdsButtonCtrl>("AdsButtonCtrl"));

void AdsButtonCtrl::describe(Fields<AdsButtonCtrl>& f) {
  f.need(FIELDS(AdsButtonCtrl, AdsButton))
      .maybe(FIELDS(AdsButtonCtrl, ContentText))
      .value(FIELDS(AdsButtonCtrl, Source, CheckTimeSec));
}

void AdsButtonCtrl::SetData(std::string_view titleKey, std::function<void()> onReward, std::function<void()> onClose,
                            std::function<void()> onShowBefore) {
  if (ContentText) ContentText->setKey(titleKey);
  // Created once, so later calls replace the callbacks but keep its open state.
  if (!control_) control_ = std::make_shared<AdCallbackControl>(AdsShowType(Source));
  control_->onReward = std::move(onReward);
  control_->onAdClose = std::move(onClose);
  onAdShowBefore_ = std::move(onShowBefore);
  AdsButton->onClick = Delegate<>::to<&AdsButtonCtrl::OnAdBtnClick>(this);
  // Lets the next frame set the grey state at once instead of after CheckTimeSec.
  timeCounter_ = CheckTimeSec;
}

bool AdsButtonCtrl::IfAdLoaded() const {
  const AdsAdapter* adapter = AdsRequestHelper::getRewardedAdapter(adapterId);
  return control_ && adapter && adapter->IsLoaded();
}

void AdsButtonCtrl::frame(float) {
  if ((timeCounter_ += now().realDt) < CheckTimeSec) return;
  timeCounter_ = 0;
  if (control_) AdsButton->SetGray(!IfAdLoaded());
}

void AdsButtonCtrl::OnAdBtnClick() {
  // This also covers a missing control, which the last line needs.
  if (!IfAdLoaded()) return GameUtils::Tips::Show(ETips::Tips_AdNotReady);
  if (onAdShowBefore_) onAdShowBefore_();
  control_->Show(adapterId);
}

}  // namespace game
