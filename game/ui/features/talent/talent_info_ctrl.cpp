/*
 * Shows one talent in a floating panel and sends the request to learn it. talent_ is the state
 * that the methods share: ShowInfo sets it, Hide clears it, and a null means closed, even while
 * the closing animation still plays. A tap checks the talent again, then either tells what is
 * missing or closes the panel and sends the request. OnLearned is called when the request
 * succeeds, if the panel still exists.
 */
#include "game/ui/features/talent/talent_info_ctrl.h"

#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/localisation/multi_language_assistant.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_neighbours.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/sound/sound_manager.h"
#include "game/tables/talent.h"

namespace game {

using namespace VornethOutside;

namespace {

constexpr const char *GuideButton = "TalentInfoUnLockButton", *GuideShown = "ShowTalentInfo";
constexpr int PopSound = 4;

AT_START(registerComponent<TalentInfoCtrl>("TalentInfoCtrl"));

// Takes the Ref by value, so the coroutine has its own copy during the wait, and tests it
// afterwards because the object may be gone by then.
Routine after(float time, Ref<Object> object) {
  co_await realSeconds(time);
  if (object) object->setActive(false);
}

bool isShort(TalentUnlockState state) {  // the player lacks something that it costs
  return state == TalentUnlockState::CanNotUnlockNotEnoughDNA || state == TalentUnlockState::CanNotUnlockNotEnoughGold;
}

}  // namespace

void TalentInfoCtrl::describe(Fields<TalentInfoCtrl>& f) {
  f.need(FIELDS(TalentInfoCtrl, TextName, TextAttribute, TextDesc, TextUnlock, ButtonUnlock, Price, Animator));
}

void TalentInfoCtrl::created() { ButtonUnlock->onClick = Delegate<>::to<&TalentInfoCtrl::OnUpgradeClick>(this); }

void TalentInfoCtrl::ShowInfo(const TalentItemData& shown, vec3 place) {
  // A Hide from a moment ago may still be waiting to switch the object off, which would make the
  // newly opened panel vanish.
  hiding_.stop();
  talent_ = &shown;
  object().setActive(true);
  object().setWorldPosition(place);
  // Has to follow setWorldPosition, which also sets x; only the height of the given place is kept.
  object().rect()->setAnchoredX(0);  // always in the middle, so that the button stays under the thumb
  Animator->play("Show");
  SoundManager::Instance().PlayUI(PopSound);
  OnLanguageChange();
  RefreshUpgradeButton();
  // The new texts can change the panel's height, and MainUIPageTalent measures it right after this
  // call to scroll it into view.
  layoutNow(*object().rect());
  GuideManager::Instance().PointAt(GuideButton, &ButtonUnlock->object());
  GuideManager::Instance().TriggerCustomString(GuideShown);
}

void TalentInfoCtrl::Hide(bool atOnce) {
  // Clears talent_ in any case. A second ordinary Hide stops here, so the animation doesn't
  // restart, while atOnce goes on even without a talent and switches off a panel that is still
  // fading.
  if (!std::exchange(talent_, nullptr) && !atOnce) return;
  GuideManager::Instance().PointAt(GuideButton, nullptr);
  if (atOnce) return object().setActive(false);
  Animator->play("Hide");
  hiding_ = start(after(0.1f, &object()));
}

void TalentInfoCtrl::OnLanguageChange() {
  // The page also calls this while the panel is closed.
  if (!talent_) return;
  using namespace MultiLanguageAssistant;
  constexpr int Learn = 12, Awaken = 216;
  SetMultiLanguageById(*TextName, talent_->Row->NameLanguage);
  SetMultiLanguageById(*TextDesc, talent_->Row->DesLanguage);
  SetMultiLanguageById(*TextUnlock, talent_->IsAdvanced() ? Awaken : Learn);
  TextAttribute->set(GetAttributeMultiLanguageString(*talent_->Row));
}

void TalentInfoCtrl::RefreshUpgradeButton() {
  const TalentUnlockState state = TalentRules::CheckUnlock(talent_->Id());
  const bool learned = talent_->GetState() == TalentState::Unlock;
  const int item = talent_->Row->NeedItem, amount = talent_->Row->ItemNum;
  // The button stays when only the material is lacking, because a tap then tells the player what
  // is missing. In other states that prevent learning it is hidden.
  ButtonUnlock->object().setActive(!learned && (isShort(state) || state == TalentUnlockState::CanUnlock));
  Price->object().setActive(!learned);
  Price->ShowPrice(item, amount, uiNeighbours().countOf(item) >= amount);
}

void TalentInfoCtrl::OnUpgradeClick() {
  using namespace SdkAnalytics;
  if (!talent_) return;
  // Checked again at the tap, since the balance may have changed since the button was drawn.
  const TalentUnlockState state = TalentRules::CheckUnlock(talent_->Id());
  if (isShort(state)) {
    const bool lacksStrands = state == TalentUnlockState::CanNotUnlockNotEnoughDNA;
    Track_Talent_Learn(*talent_, Const_Fail, lacksStrands ? Const_DNA_Not_Enough : Const_GOLD_Not_Enough);
    const int price = talent_->Row->NeedItem;
    // Asks for the difference: at a cost of 500 with 320 owned, 180.
    UIManager::Instance().ShowMaterialNeeded({}, talent_->Row->ItemNum - uiNeighbours().countOf(price), {price});
  } else if (state == TalentUnlockState::CanUnlock) {
    // Kept before Hide sets talent_ to null. With talent_ null, a second tap during the closing
    // animation returns early and sends no second request.
    const TalentItemData* learned = talent_;
    Hide();
    // The panel may be destroyed before the answer comes. Tracking and the red dots don't depend
    // on it, so only OnLearned is guarded by self.
    const auto succeeded = [self = Ref<TalentInfoCtrl>(this), learned](const auto&) {
      Track_Talent_Learn(*learned, Const_Success);
      EventManager::Dispatcher().PushEvent(EventType::UIMain_UpdateRedNode);
      if (self) self->OnLearned(learned);
    };
    // A failure is merely tracked, with its code as the reason; the panel stays closed.
    const auto failed = [learned](int code) { Track_Talent_Learn(*learned, Const_Fail, std::to_string(code)); };
    TalentRules::RequestTalentUnlock(learned->IsAdvanced(), succeeded, failed);
  }
}

}  // namespace game
