// A separate button for watching an advert. The game's panels use their own buttons instead: AdsPlatformHelper knows
// the daily limits, and AdsButtonUtil greys the buttons.
#pragma once

#include "game/data/kept_offers.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

// Receives the events of adverts for one purpose, from Init() to DeInit().
class AdCallbackControl : public std::enable_shared_from_this<AdCallbackControl> {
 public:
  explicit AdCallbackControl(AdsShowType source) : source_(source) {}

  std::function<void()> onReward;
  std::function<void()> onAdClose;  // called when an advert has closed without a reward since Init()
  void Init() { isOpen_ = true, isRewarded_ = false; }
  void DeInit() { isOpen_ = false; }  // later rewards are refused
  bool Show(int adapterId);

 private:
  void OnReward();

  AdsShowType source_;
  bool isOpen_ = false, isRewarded_ = false;
};

class AdsButtonCtrl : public Component {
 public:
  static void describe(Fields<AdsButtonCtrl>& f);

  int adapterId = 0;
  void SetData(std::string_view titleKey, std::function<void()> onReward, std::function<void()> onClose = {},
               std::function<void()> onShowBefore = {});
  void EnableCtrl() { control_->Init(); }  // call it after SetData()
  void DisableCtrl() { control_->DeInit(); }
  bool IfAdLoaded() const;

 protected:
  void frame(float dt) override;

 private:
  void OnAdBtnClick();

  Ref<ButtonCtrl> AdsButton;
  Ref<Text> ContentText;  // the title
  int Source = 0;         // an AdsShowType
  float CheckTimeSec = 2, timeCounter_ = 0;
  std::shared_ptr<AdCallbackControl> control_;
  std::function<void()> onAdShowBefore_;
};

}  // namespace game
