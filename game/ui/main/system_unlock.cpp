// Announces newly unlocked features: their icons appear together, and after a moment, or after a tap, each flies to its
// place on the main screen. The feature is unlocked when its icon arrives; the back key skips the flight. Open it with
// a list of SystemType.
#include "game/features/guide/system_unlock.h"

#include "engine/base/curve.h"
#include "game/data/neighbours.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/sequence_pool.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"
#include "game/ui/main/feature_places.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

constexpr float StayTime = 0.6f, FlyTime = 0.5f, FromIconToIcon = 0.15f, BurstTime = 0.35f;

class SystemUnlockUICtrl : public UIBase {
 public:
  static void describe(Fields<SystemUnlockUICtrl>& f) {
    f.also<UIBase>()
        .need(FIELDS(SystemUnlockUICtrl, Opened, SystemUnlockOne, TitleParent, EffectRoot, EffectFlyEnd,
                     SystemUnlockAni, TapToClose))
        .value(FIELDS(SystemUnlockUICtrl, MoveCurve));
  }
  void OnInit() override {
    TapToClose->OnClose = Delegate<>::to<&SystemUnlockUICtrl::OnTap>(this);
    TapToClose->SetLanguage("ClickContinue");
    SystemUnlockAni->onEvent = Delegate<Object*, std::string>::to<&SystemUnlockUICtrl::OnAnimation>(this);
  }
  void OnShow() override {
    if (const auto* given = Data<std::vector<SystemType>>()) features_ = *given;
    for (const SystemType feature : features_) {
      Object& one = copy(*SystemUnlockOne, Opened.get());
      one.setActive(true);
      one.below<Image>()->setSprite(SystemUnlock::Instance().GetFunctionIcon(feature));
      if (feature == SystemType::Page_Shop) EventManager::Dispatcher().PushEvent(EventType::UIShopPageUnlock);
    }
    Opened->setScale(vec3(features_.size() == 1 ? 1.3f : features_.size() > 6 ? 0.85f : 1));  // makes two rows fit
    SystemUnlockAni->play("Show");
  }
  void OnLanguageChange() override {
    for (size_t i = 0; i < features_.size(); ++i) {
      const std::string name = SystemUnlock::Instance().GetFunctionName(features_[i]);
      Opened->child(int(i)).below<Text>()->set(features_.size() == 1 ? say("Function_Unlock_Tips", name) : name);
    }
  }
  void OnBackButtonClick() override {
    for (const SystemType feature : features_) OpenFeature(feature);
  }
  void OnClose() override {
    sequences_.Clear();
    MainEntryFlow::ReleaseWaiting(EntryWaitSlot::SystemUnlock);
  }

 private:
  void OnAnimation(Object*, std::string event) {
    if (event == "OnSystemUnlockAniEnd") {
      SoundManager::Instance().PlayUI(Const::Sound::UnlockSystem);
      EffectRoot->setActive(true);
    } else if (event == "OnSystemShowAniEnd") {
      isThere_ = true;
      const float stay = StayTime * float(1 + features_.size());
      isHasty_ ? IconMove()
               : void(sequences_.Get().wait(stay).call(Delegate<>::to<&SystemUnlockUICtrl::OnTap>(this)).real());
    }
  }

  void OnTap() {
    TapToClose->Show(false);
    if (!std::exchange(isHasty_, true) && isThere_) IconMove();
  }

  void IconMove() {
    Sequence flight = sequences_.Get();
    flight.insert(0, fade(TitleParent, 0, FlyTime / 2));
    for (size_t i = 0; i < features_.size(); ++i) {
      Object& icon = Icon(i);
      const float leaves = FromIconToIcon * float(i), arrives = leaves + FlyTime;
      flight.insert(0, fade(Opened->child(int(i)).below<Text>(), 0, FlyTime / 2))
          .insert(leaves, moveWorld(&icon, GameUtils::UI::GetFeaturePlace(features_[i]), FlyTime).ease(MoveCurve))
          .insert(leaves, scaleTo(&icon, 0.7f, FlyTime).ease(MoveCurve))
          .insertCall(arrives, Delegate<>::with(this, [this, i] { Arrive(i); }))
          .insert(arrives, scaleTo(&icon, 0, BurstTime));
    }
    flight.call(Delegate<>::to<&UIBase::CloseSelf>(this)).real();
  }

  void Arrive(size_t i) {
    Object& burst = copy(EffectFlyEnd->object(), EffectFlyEnd->object().parent());
    burst.setWorldPosition(Icon(i).worldPosition());
    burst.setActive(true);
    sequences_.Get().append(scaleTo(&burst, 2, BurstTime)).join(fade(burst.get<Image>(), 0, BurstTime)).real();
    OpenFeature(features_[i]);
  }

  Object& Icon(size_t i) const { return Opened->child(int(i)).below<Image>()->object(); }

  static void OpenFeature(SystemType feature) {
    SystemUnlock::Instance().SetServerUnlocked(feature);
    for (const int news : {EventType::MainUIIcon_Refresh, EventType::UnLockDailyChallenge}) {
      EventManager::Dispatcher().PushEvent(news);
    }
    EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateSystemUnlock, feature);
  }

  Ref<Object> Opened;           // the list: an icon and a name for each feature
  Ref<Object> SystemUnlockOne;  // copied for each feature
  Ref<Group> TitleParent;       // everything except the icons; fades when they leave
  Ref<Object> EffectRoot;       // behind the icons, once they are visible
  Ref<Image> EffectFlyEnd;      // copied to the place where an icon arrives
  Ref<Clips> SystemUnlockAni;
  Ref<TapToCloseCtrl> TapToClose;
  Curve MoveCurve;

  std::vector<SystemType> features_;
  bool isThere_ = false, isHasty_ = false;  // all icons have appeared; the player has tapped before that
  SequencePool sequences_;
};

AT_START(registerComponent<SystemUnlockUICtrl>("SystemUnlockUICtrl"));

}  // namespace
}  // namespace game
