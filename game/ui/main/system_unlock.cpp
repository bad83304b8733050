// Announces a newly unlocked feature: its icon appears, and after a tap it flies to its place on the main screen. The
// feature is unlocked when its icon arrives; the back key skips the flight. Open it with a SystemType.
#include "game/features/guide/system_unlock.h"

#include "engine/base/curve.h"
#include "game/data/neighbours.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/sequence_pool.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/resources/ui_node_root.h"
#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"
#include "game/ui/main/feature_places.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

// Arrive is called 0.02 seconds after the icon has landed, so the flight is finished by then.
constexpr float FlyTime = 0.5f, ArriveTime = 0.52f, BurstTime = 0.5f;  // seconds

// The steps follow each other through callbacks: the opening animation enables the tap, the tap
// starts IconMove, and the end of the flight calls Arrive, which unlocks the feature and closes
// the panel.
class SystemUnlockUICtrl : public UIBase {
 public:
  static void describe(Fields<SystemUnlockUICtrl>& f) {
    f.also<UIBase>()
        .need(FIELDS(SystemUnlockUICtrl, ImageIcon, SystemUnlockName, TitleParent, EffectRoot, EffectFlyEnd,
                     SystemUnlockAni, TapToClose))
        .value(FIELDS(SystemUnlockUICtrl, MoveCurve));
  }
  void OnInit() override {
    TapToClose->OnClose = Delegate<>::to<&SystemUnlockUICtrl::IconMove>(this);
    TapToClose->SetLanguage("ClickContinue");
    SystemUnlockAni->onEvent = Delegate<Object*, std::string>::to<&SystemUnlockUICtrl::OnAnimation>(this);
  }
  void OnShow() override {
    if (const auto* given = Data<SystemType>()) feature_ = *given;
    ImageIcon->setSprite(SystemUnlock::Instance().GetFunctionIcon(feature_));
    // The shop page is announced as soon as the panel shows, before OpenFeature marks the feature
    // as unlocked.
    if (feature_ == SystemType::Page_Shop) EventManager::Dispatcher().PushEvent(EventType::UIShopPageUnlock);
    // The tap stays off until the animation reports OnSystemShowAniEnd, so the icon can't leave
    // before it has fully appeared.
    TapToClose->Show(false);
    SystemUnlockAni->play("Show");
  }
  void OnLanguageChange() override {
    SystemUnlockName->set(say("Function_Unlock_Tips", SystemUnlock::Instance().GetFunctionName(feature_)));
  }
  void OnBackButtonClick() override { OpenFeature(); }
  void OnClose() override {
    // Flights still running are dropped, so that Arrive isn't called on a closed panel. Then the
    // entry flow, which waits for this announcement, is released.
    sequences_.Clear();
    MainEntryFlow::ReleaseWaiting(EntryWaitSlot::SystemUnlock);
  }

 private:
  // The names come from the animation clips and must match exactly; others are ignored.
  void OnAnimation(Object*, std::string event) {
    if (event == "OnSystemUnlockAniEnd") {
      SoundManager::Instance().PlayUI(Const::Sound::UnlockSystem);
      EffectRoot->setActive(true);
    } else if (event == "OnSystemShowAniEnd") {
      TapToClose->Show(true);
    }
  }

  void IconMove() {
    // A second tap would start a second flight and unlock the feature twice.
    TapToClose->Show(false);
    Object& icon = ImageIcon->object();
    const vec3 place = GameUtils::UI::GetFeaturePlace(feature_);
    // The inserts at 0 run alongside the flight. The texts are gone after 0.25 seconds, and the
    // icon reaches its place after 0.5, shrunk to 0.7.
    sequences_.Get()
        .append(moveWorld(&icon, place, FlyTime).ease(MoveCurve))
        .join(scaleTo(&icon, 0.7f, FlyTime).ease(MoveCurve))
        .insert(0, fade(TitleParent, 0, FlyTime / 2))
        .insert(0, fade(SystemUnlockName, 0, FlyTime / 2))
        .insertCall(ArriveTime, Delegate<>::with(this, [this, place] { Arrive(place); }))
        .real();
  }

  void Arrive(vec3 place) {
    Object& burst = copy(EffectFlyEnd->object(), &UINodeRoot::Instance().GetCoinFlyRoot());  // outlives the panel
    burst.setActive(true);
    burst.setWorldPosition(place);
    // Doesn't come from sequences_, because OnClose clears those and the burst would stay on the
    // screen. It is bound to the burst and destroys it after growing and fading for 0.5 seconds.
    sequence()
        .append(scaleTo(&burst, 2, BurstTime))
        .join(fade(burst.get<Image>(), 0, BurstTime))
        .call(Delegate<>::with(&burst, [&burst] { destroy(burst); }))
        .real();
    // Unlock first, then close: OnClose releases the entry flow, which should already find the
    // feature unlocked.
    OpenFeature();
    CloseSelf();
  }

  void OpenFeature() {
    // The state is set before the events, since their listeners may ask for it at once. Only the
    // first event says which feature it was.
    SystemUnlock::Instance().SetServerUnlocked(feature_);
    EventDispatcher& bus = EventManager::Dispatcher();
    bus.PushEvent(EventType::UIMain_UpdateSystemUnlock, feature_);
    bus.PushEvent(EventType::MainUIIcon_Refresh);
    bus.PushEvent(EventType::UnLockDailyChallenge);
    bus.PushEvent(EventType::MainWorldBossIconUpdate);
  }

  Ref<Image> ImageIcon;
  Ref<Text> SystemUnlockName;
  Ref<Group> TitleParent;   // everything around the icon; fades when it leaves
  Ref<Object> EffectRoot;   // behind the icon, once it is there
  Ref<Image> EffectFlyEnd;  // where the icon arrives
  Ref<Clips> SystemUnlockAni;
  Ref<TapToCloseCtrl> TapToClose;
  Curve MoveCurve;

  // Keeps None if the panel was opened without a SystemType.
  SystemType feature_ = SystemType::None;
  SequencePool sequences_;
};

AT_START(registerComponent<SystemUnlockUICtrl>("SystemUnlockUICtrl"));

}  // namespace
}  // namespace game
