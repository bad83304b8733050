// A feature that has just opened: its icon comes up, and with a tap flies to the place on the main screen where the
// feature lives. Only then it is open; the back key spares the way. Opened with the SystemType.
#pragma once

#include "engine/base/curve.h"
#include "game/data/neighbours.h"
#include "game/framework/sequence_pool.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"
#include "game/ui/framework/ui_base.h"

namespace game {

class SystemUnlockUICtrl : public UIBase {
 public:
  static void describe(Fields<SystemUnlockUICtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnLanguageChange() override;
  void OnBackButtonClick() override { OpenFeature(); }
  void OnClose() override;

 private:
  void OnAnimation(Object*, std::string event);
  void IconMove();
  void Arrive();
  void OpenFeature();

  Ref<Text> SystemUnlockName;
  Ref<Image> ImageIcon;
  Ref<Group> TitleParent;   // all but the icon; fades as that leaves
  Ref<Object> EffectRoot;   // behind the icon, once it is there
  Ref<Image> EffectFlyEnd;  // where it arrives
  Ref<Clips> SystemUnlockAni;
  Ref<TapToCloseCtrl> TapToClose;
  Curve MoveCurve;

  SystemType feature = SystemType::None;
  SequencePool sequences;
};

}  // namespace game
