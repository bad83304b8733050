// A feature that has just opened: its icon comes up, and after a moment, or sooner with a tap, flies to the place on
// the main screen where the feature lives. Only then it is open; the back key spares the way. Opened with the
// SystemType.
#include "game/guide/system_unlock.h"

#include "engine/base/curve.h"
#include "game/data/constants.h"
#include "game/data/neighbours.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/sequence_pool.h"
#include "game/framework/vek_game.h"
#include "game/localisation/language_manager.h"
#include "game/resources/sprite_manager.h"
#include "game/services/sound/sound_manager.h"
#include "game/tables/panel.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"
#include "game/ui/framework/ui_base.h"
#include "game/ui/main/feature_places.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

constexpr float StayTime = 1, FlyTime = 0.5f, BurstTime = 0.35f;

class SystemUnlockUICtrl : public UIBase {
 public:
  static void describe(Fields<SystemUnlockUICtrl>& f) {
    f.also<UIBase>()
        .need(FIELDS(SystemUnlockUICtrl, SystemUnlockName, ImageIcon, TitleParent, EffectRoot, EffectFlyEnd,
                     SystemUnlockAni, TapToClose))
        .value(FIELDS(SystemUnlockUICtrl, MoveCurve));
  }
  void OnInit() override {
    TapToClose->OnClose = Delegate<>::to<&SystemUnlockUICtrl::OnTap>(this);
    TapToClose->SetLanguage("ClickContinue");
    SystemUnlockAni->onEvent = Delegate<Object*, std::string>::to<&SystemUnlockUICtrl::OnAnimation>(this);
  }
  void OnShow() override {
    if (const auto* given = Data<SystemType>()) feature = *given;
    if (const FunctionCfgRow* row = CsvAssistant::GetFunctionCfgCsv().GetRowByKey(int(feature))) {
      ImageIcon->setSprite(SpriteManager::GetSprite(row->atlasName, row->resrouceName));
    }
    if (feature == SystemType::Page_Shop) VekGame::Event().PushEvent(EventType::UIShopPageUnlock);
    TapToClose->Show(true);
    isThere = isHasty = false;
    EffectRoot->setActive(false);
    EffectFlyEnd->object().setActive(false);
    TitleParent->alpha = 1;
    SystemUnlockAni->play("Show");
  }
  void OnLanguageChange() override {
    const std::string name = VekGame::Mask().GetFunctionName(feature);
    SystemUnlockName->set(say("Function_Unlock_Tips", name));
  }
  void OnBackButtonClick() override { OpenFeature(); }
  void OnClose() override {
    sequences.Clear();
    MainEntryFlow::ReleaseWaiting(EntryWaitSlot::SystemUnlock);
  }

 private:
  void OnAnimation(Object*, std::string event) {
    if (event == "OnSystemUnlockAniEnd") {
      SoundManager::Instance().PlayUI(Const::Sound::UnlockSystem);
      EffectRoot->setActive(true);
    } else if (event == "OnSystemShowAniEnd") {
      isThere = true;
      isHasty ? IconMove()
              : void(sequences.Get().wait(StayTime).call(Delegate<>::to<&SystemUnlockUICtrl::OnTap>(this)).real());
    }
  }

  void OnTap() {
    TapToClose->Show(false);
    if (!std::exchange(isHasty, true) && isThere) IconMove();
  }

  void IconMove() {
    Object& icon = ImageIcon->object();
    sequences.Get()
        .append(moveWorld(&icon, GameUtils::UI::GetFeaturePlace(feature), FlyTime).ease(MoveCurve))
        .join(scaleTo(&icon, 0.7f, FlyTime).ease(MoveCurve))
        .join(fade(TitleParent, 0, FlyTime / 2))
        .join(fade(SystemUnlockName, 0, FlyTime / 2))
        .call(Delegate<>::to<&SystemUnlockUICtrl::Arrive>(this))
        .real();
  }

  void Arrive() {
    Object& burst = EffectFlyEnd->object();
    burst.setWorldPosition(ImageIcon->object().worldPosition());
    burst.setActive(true);
    OpenFeature();
    sequences.Get()
        .append(scaleTo(&burst, 2, BurstTime))
        .join(fade(EffectFlyEnd, 0, BurstTime))
        .join(scaleTo(&ImageIcon->object(), 0, BurstTime))
        .call(Delegate<>::to<&UIBase::CloseSelf>(this))
        .real();
  }

  void OpenFeature() {
    VekGame::Mask().SetServerUnlocked(feature);
    for (const int news : {EventType::MainUIIcon_Refresh, EventType::UnLockDailyChallenge}) {
      VekGame::Event().PushEvent(news);
    }
    VekGame::Event().PushEvent(EventType::UIMain_UpdateSystemUnlock, feature);
  }

  Ref<Text> SystemUnlockName;
  Ref<Image> ImageIcon;
  Ref<Group> TitleParent;   // all but the icon; fades as that leaves
  Ref<Object> EffectRoot;   // behind the icon, once it is there
  Ref<Image> EffectFlyEnd;  // where it arrives
  Ref<Clips> SystemUnlockAni;
  Ref<TapToCloseCtrl> TapToClose;
  Curve MoveCurve;

  SystemType feature = SystemType::None;
  bool isThere = false, isHasty = false;  // all has come up; he has touched it before
  SequencePool sequences;
};

AT_START(registerComponent<SystemUnlockUICtrl>("SystemUnlockUICtrl"));

}  // namespace
}  // namespace game
