// The two lessons of the first battle. At first the battle is paused, and a paw moves the stick until the player does
// so. Then a text explains dew, as the battle goes on.
#include "engine/app/input.h"
#include "engine/text/text.h"
#include "game/data/game_data_hub.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/framework/glog.h"
#include "game/framework/sequence_pool.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/joy.h"
#include "game/ui/features/guide/guide_panel.h"

namespace game {

namespace {

constexpr int JoystickGroup = 1, DewText = 34;
constexpr const char *Stick = "InGame_Joy", *HasMoved = "GameInMove";
constexpr float FadeIn = 0.3f, UntilTouch = 0.31f;  // seconds

class BattleGuideUIPanelCtrl : public GuidePanel {
 public:
  static void describe(Fields<BattleGuideUIPanelCtrl>& f) {
    f.also<UIBase>().need(
        FIELDS(BattleGuideUIPanelCtrl, HandAnimator, ImageBG, Hand, Steering, TextAnimator, RichTextBubble));
  }
  void OnShow() override {
    showingGuide_ = GuideManager::Instance().GetCurGuide();
    if (!showingGuide_) return CloseSelf();
    const bool canSteer = GuideManager::Instance().IsGuideOver(JoystickGroup);
    HandAnimator->object().setActive(false);
    TextAnimator->setActive(canSteer);
    lesson_.stop();
    if (!canSteer) lesson_ = start(ShowHandGuide());
    hearWhileOpen(EventType::ShowGamePause, EventDelegate::to<&BattleGuideUIPanelCtrl::OnPauseKey>(this));
    Track("SHOW");
  }
  void OnLanguageChange() override { RichTextBubble->set(say(DewText, "<q=exp>")); }
  void OnUpdate() override {  // how to steer depends on the device that the player uses
    constexpr const char* texts[] = {"2955", "Steer_Keys", "Steer_Gamepad"};
    if (lastUsed() == shown_) return;
    shown_ = lastUsed();
    Steering->setKey(texts[size_t(shown_)]);
    Hand->setActive(shown_ == Device::Pointer);
  }
  void OnClose() override {
    lesson_.stop();
    sequences_.Clear();
    Hook(nullptr);
    pause_.reset();
    GuidePanel::OnClose();
  }

 private:
  void OnPauseKey(const Event&) {  // while the lesson pauses the battle, the battle's panel ignores the key
    if (pause_ && !UIManager::Instance().TryGetUI(WindowID::InGamePause))
      UIManager::Instance().OpenUI(WindowID::InGamePause);
  }

  Routine ShowHandGuide() {
    if (!pause_) pause_.emplace();
    Hook(nullptr);
    sequences_.Clear();
    co_await until([] { return !UIManager::Instance().TryGetUI(WindowID::TransitionUI); });  // it covers the battle
    HandAnimator->object().setActive(true);
    HandAnimator->alpha = 0;
    ImageBG->touch = true;
    sequences_.Get().append(fade(HandAnimator, 1, FadeIn)).real();
    co_await realSeconds(UntilTouch);
    ImageBG->touch = false;
    const Object* target = GuideManager::Instance().GetGuideTarget(Stick);
    if (Joy* joy = target ? target->below<Joy>() : nullptr) {
      Hook(joy);
      co_return;
    }
    GLog::LogError("[Guide] the first battle is put on hold: there is no joystick");
    Track("HANGUP");
    CloseSelf();
  }

  void Hook(Joy* joy) {  // null: stops listening
    const auto touched = Delegate<const JoyData&>::to<&BattleGuideUIPanelCtrl::OnJoyTouched>(this);
    if (hookedJoy_) {
      hookedJoy_->On_JoyTouchStart -= touched;
      hookedJoy_->On_JoyTouching -= touched;
    }
    hookedJoy_ = joy;
    if (joy) {
      joy->On_JoyTouchStart += touched;
      joy->On_JoyTouching += touched;
    }
  }

  void OnJoyTouched(const JoyData&) {
    Hook(nullptr);
    pause_.reset();
    Track("CLICK");
    GuideManager::Instance().CompleteSpecialString(HasMoved, true);
  }

  Ref<Group> HandAnimator;   // the lesson with the paw and the dark background
  Ref<Image> ImageBG;        // the dark background
  Ref<Object> Hand;          // moves the stick
  Ref<Text> Steering;        // says how to steer
  Ref<Object> TextAnimator;  // the lesson about dew
  Ref<Text> RichTextBubble;

  Device shown_ = Device::Pointer;
  SequencePool sequences_;
  Run lesson_;
  std::optional<PauseHold> pause_;
  Ref<Joy> hookedJoy_;
};

AT_START(registerComponent<BattleGuideUIPanelCtrl>("BattleGuideUIPanelCtrl"));

}  // namespace
}  // namespace game
