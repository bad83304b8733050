#include "game/ui/features/guide/battle_guide_ui_panel.h"

#include "game/framework/glog.h"
#include "game/guide/guide_manager.h"
#include "game/localisation/language_manager.h"
#include "game/ui/framework/ui_manager.h"

namespace game {

namespace {

constexpr int JoystickGroup = 1, DewText = 34;
constexpr const char *Stick = "InGame_Joy", *HasMoved = "GameInMove";
constexpr float FadeIn = 0.3f, UntilTouch = 0.31f, FadeOut = 0.15f;  // seconds

const bool known = registerComponent<BattleGuideUIPanelCtrl>("BattleGuideUIPanelCtrl");

}  // namespace

void BattleGuideUIPanelCtrl::describe(Fields<BattleGuideUIPanelCtrl>& f) {
  f.also<UIBase>().need(FIELDS(BattleGuideUIPanelCtrl, HandAnimator, ImageBG, TextAnimator, RichTextBubble));
}

void BattleGuideUIPanelCtrl::OnShow() {
  ShowingGuide = GuideManager::Instance().GetCurGuide();
  if (!ShowingGuide) return CloseSelf();
  const bool canSteer = GuideManager::Instance().IsGuideOver(JoystickGroup);
  OnLanguageChange();
  HandAnimator->object().setActive(false);
  TextAnimator->setActive(canSteer);
  lesson.stop();
  if (!canSteer) lesson = start(ShowHandGuide());
  Track("SHOW");
}

void BattleGuideUIPanelCtrl::OnLanguageChange() {
  if (!ShowingGuide) return;
  int text = DewText;
  if (!ShowingGuide->Styles.empty()) engine::readValue(ShowingGuide->Styles[0].GetArg(1), text);
  RichTextBubble->set(LanguageManager::Instance().GetLanguageByID(text, "<q=exp>"));
}

void BattleGuideUIPanelCtrl::OnClose() {
  lesson.stop();
  sequences.Clear();
  Hook(nullptr);
  pause.reset();
  GuidePanel::OnClose();
}

Routine BattleGuideUIPanelCtrl::ShowHandGuide() {
  if (!pause) pause.emplace();
  Hook(nullptr);
  sequences.Clear();
  co_await until([] { return !UIManager::Instance().TryGetUI(WindowID::TransitionUI); });  // the battle can be seen
  HandAnimator->object().setActive(true);
  HandAnimator->alpha = 0;
  ImageBG->touch = true;
  sequences.Get().append(fade(HandAnimator, 1, FadeIn)).real();
  co_await realSeconds(UntilTouch);
  ImageBG->touch = false;
  const Object* target = GuideManager::Instance().GetGuideTarget(Stick);
  if (Joy* joy = target ? target->below<Joy>() : nullptr) {
    Hook(joy);
    co_return;
  }
  GLog::LogError("[新手引导]未找到注册的摇杆目标，引导被挂起");
  Track("HANGUP");
  CloseSelf();
}

void BattleGuideUIPanelCtrl::Hook(Joy* joy) {  // none: lets go of it
  const auto touched = Delegate<const JoyData&>::to<&BattleGuideUIPanelCtrl::OnJoyTouched>(this);
  if (HookedJoy) {
    HookedJoy->On_JoyTouchStart -= touched;
    HookedJoy->On_JoyTouching -= touched;
  }
  HookedJoy = joy;
  if (joy) {
    joy->On_JoyTouchStart += touched;
    joy->On_JoyTouching += touched;
  }
}

void BattleGuideUIPanelCtrl::OnJoyTouched(const JoyData&) {
  Hook(nullptr);
  pause.reset();
  Track("CLICK");
  sequences.Clear();
  sequences.Get()
      .append(fade(HandAnimator, 0, FadeOut))
      .call(Delegate<>::to<&BattleGuideUIPanelCtrl::OnHandHidden>(this))
      .real();
}

void BattleGuideUIPanelCtrl::OnHandHidden() { GuideManager::Instance().CompleteSpecialString(HasMoved, true); }

}  // namespace game
