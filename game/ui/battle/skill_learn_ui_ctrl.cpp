// The choice after a level-up: up to three packets, of which the player takes one. The battle is paused meanwhile. The
// experience bar and similar displays are raised above this panel.
#include <algorithm>

#include "engine/anim/sequence.h"
#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "game/battle/core/player_state.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_base.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/ui/battle/choice_hold.h"
#include "game/ui/battle/running_battle.h"
#include "game/ui/battle/skill_item.h"
#include "game/ui/battle/skill_learn_item_ctrl.h"

namespace game {

namespace {

// Marks the delayed hiding after a choice, so that OnShow and OnClose can cancel it.
constexpr const char* SkillLearnPanelTweenId = "SkillLearnPanelTweenId";
// AfterPick is longer than the 0.2 seconds in which the other packets fade, so they are done
// before the panel hides.
constexpr float HintsApart = 1, AfterPick = 0.3f;  // seconds

BattleSkillManager& skills() { return *runningBattle().skills; }

// The panel goes from Show to Idle, and after a choice to Hide, whose end closes it. OnUpdate
// drives this by real time, as the battle's own time stands still. Offers are held by index: card
// i shows offeredSkills_[i], and clicks and keys pass the same index.
class SkillLearnUICtrl : public UIBase {
 public:
  static void describe(Fields<SkillLearnUICtrl>& f) {
    f.also<UIBase>()
        .need(FIELDS(SkillLearnUICtrl, RootAnimator, ModalMask, ImageBackground, Title, RefreshButton, SkillGroup,
                     SupplyGroup, SkillItemArray))
        .value(FIELDS(SkillLearnUICtrl, ShowFadeTime, HideFadeTime));
  }
  void OnInit() override {
    // Read before the first enter, which sets this alpha to 0.
    dim_ = Colour(ImageBackground->colour).a;
    for (size_t i = 0; i < SkillItemArray.size(); ++i) {
      SkillItemArray[i]->onClick() = Delegate<>::with(this, [this, i] { OnSkillPicked(i); });
    }
    RefreshButton->onClick = Delegate<>::to<&SkillLearnUICtrl::OnRefreshClick>(this);
  }
  void OnShow() override {
    BattleUIHelper::ShowBattleOverlays();
    BattleUIHelper::Tell("UI_Event_SkillLearnPanel_Show");
    hasPicked_ = false;
    early_.clear();
    killTweens(SkillLearnPanelTweenId);
    Title->setKey(runningBattle().player->Level > 1 ? "SkillLearn_Title" : "T8000011");  // the talent that gave it
    SkillGroup->ShowPlayerWeaponSkills(skills());
    SupplyGroup->ShowPlayerSupplies(skills());
    RefreshOffers();
    TGAManager::send_game_skill_panel_pop(offeredSkills_);
    enter(Phase::Show);
  }
  // Redraws the cards from offeredSkills_ without drawing new offers; RefreshOffers uses it too.
  // Cards without an offer are hidden: with two offers and three cards, the last one.
  void OnLanguageChange() override {
    for (size_t i = 0; i < SkillItemArray.size(); ++i) {
      i < offeredSkills_.size() ? SkillItemArray[i]->Show(skills(), offeredSkills_[i]) : SkillItemArray[i]->Hide();
    }
  }
  void OnUpdate() override {
    stateTime_ += now().realDt;
    // Collected before step, which may repeat the touches in this very frame; those of the last
    // frame would be lost otherwise.
    if (hasPicked_) early_.insert(early_.end(), pointerEvents().begin(), pointerEvents().end());
    step();
    // step may have closed the panel, and a key must not choose anything then.
    if (IsOpen()) ReadKeys();
  }
  void OnClose() override {
    // A delayed hiding that is still waiting would otherwise start the Hide phase on a closed
    // panel.
    killTweens(SkillLearnPanelTweenId);
    enter(Phase::Idle);
    hold_.reset();
  }

 private:
  enum class Phase { Show, Idle, Hide };

  // ---- input

  void RefreshOffers() {
    offeredSkills_ = skills().GetLevelUpLearnableSkills(int(SkillItemArray.size()));
    OnLanguageChange();
    RefreshButton->object().setActive(skills().GetRerollsLeft() > 0);
  }

  void OnRefreshClick() {
    if (hasPicked_ || skills().GetRerollsLeft() <= 0) return;
    // Counted before RefreshOffers, which asks for the rerolls left to decide whether the button
    // stays.
    ++skills().RerollCount;
    RefreshOffers();
    TGAManager::send_game_skill_panel_refresh(offeredSkills_);
  }

  void OnSkillPicked(size_t card) {
    // The index is checked first, so a key without a card doesn't use up the choice. The exchange
    // lets only the first valid choice through, even if a click and a key come together.
    if (card >= offeredSkills_.size() || std::exchange(hasPicked_, true)) return;
    skills().LearnSkill(offeredSkills_[card]);
    SdkAnalytics::Track_Game_Learn_Skill(offeredSkills_[card], offeredSkills_);
    for (size_t i = 0; i < SkillItemArray.size(); ++i) {
      i == card ? SkillItemArray[i]->PlayStarAdd() : SkillItemArray[i]->PlayNotSelect();
    }
    const auto hide = Delegate<>::with(this, [this] { enter(Phase::Hide); });
    sequence().wait(AfterPick).call(hide).real().id(SkillLearnPanelTweenId);
  }

  void ReadKeys() {
    for (size_t card = 0; card < offeredSkills_.size(); ++card) {
      // Keys 1, 2 and 3 stand for cards 0, 1 and 2.
      if (keyDown('1' + int(card))) OnSkillPicked(card);
    }
  }

  // ---- opening and closing

  void enter(Phase phase) {
    phase_ = phase;
    stateTime_ = 0;
    // Blocks touches while the panel moves; keys don't pass through the mask and work in these
    // phases too.
    ModalMask->touch = phase != Phase::Idle;
    if (phase == Phase::Idle) return;
    RootAnimator->play(phase == Phase::Show ? "Show" : "Hide");
    // The same alpha with which step begins its fade, so the first frame doesn't flicker.
    UIAssistant::SetAlpha(*ImageBackground, phase == Phase::Show ? 0 : dim_);
    // The hold lasts from here until OnClose resets it, thus through the whole choice and the fade
    // at the end.
    phase == Phase::Show ? void(hold_.emplace()) : BattleUIHelper::Tell("UI_Event_SkillLearnPanel_HIDE");
  }

  void step() {
    switch (phase_) {
      case Phase::Show: {
        // With 0.2 seconds for the fade, 0.05 seconds give 0.25, a quarter of the layout's alpha.
        // The limit of 1 keeps a long frame from overshooting.
        const float done = std::min(stateTime_ / ShowFadeTime, 1.f);
        UIAssistant::SetAlpha(*ImageBackground, done * dim_);
        if (done < 1) return;
        BattleUIHelper::Tell("UI_Event_SkillLearnPanel_ShowFinish");
        return enter(Phase::Idle);
      }
      case Phase::Idle:
        if (stateTime_ < HintsApart) return;
        // Starts the wait for the next round of hints, which repeat for as long as the phase
        // lasts.
        stateTime_ = 0;
        SkillGroup->ShowWeaponSkillHint(skills(), offeredSkills_);
        for (const Ref<SkillLearnItemCtrl>& card : SkillItemArray) card->PlayHints();
        return;
      case Phase::Hide: {
        const float done = std::min(stateTime_ / HideFadeTime, 1.f);
        UIAssistant::SetAlpha(*ImageBackground, (1 - done) * dim_);
        if (done < 1) return;
        // The lines below and OnUpdate still use members, so the panel object has to outlive this
        // call.
        CloseSelf();
        runningBattle().listener.Broadcast("InGame_Event_TriggerPlayerInvincible");
        BattleUIHelper::HideBattleOverlays();
        // Comes last, when the panel has been closed and the overlays put back. The exchange
        // empties the list first, so no touch is repeated twice.
        for (const PointerEvent& touch : std::exchange(early_, {})) feedPointer(touch);
      }
    }
  }

  Ref<Clips> RootAnimator;
  Ref<Area> ModalMask;  // active while the panel opens and closes
  Ref<Image> ImageBackground;
  Ref<Text> Title;
  Ref<ButtonCtrl> RefreshButton;
  // The members bear the name of the type and hide it within the class, hence the qualified name.
  Ref<game::SkillGroup> SkillGroup, SupplyGroup;  // the hero's present skills
  std::vector<Ref<SkillLearnItemCtrl>> SkillItemArray;
  float ShowFadeTime = 0.2f, HideFadeTime = 0.13f;

  float dim_ = 0;                   // the background's alpha in the layout
  std::vector<int> offeredSkills_;  // one for each card
  bool hasPicked_ = false;
  Phase phase_ = Phase::Idle;
  float stateTime_ = 0;              // seconds in the current phase
  std::vector<PointerEvent> early_;  // touches after the choice, repeated for the joystick
  std::optional<ChoiceHold> hold_;
};

AT_START(registerComponent<SkillLearnUICtrl>("SkillLearnUICtrl"));

}  // namespace
}  // namespace game
