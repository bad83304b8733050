// The additional rules of a trial: a badge below the clock, which opens a list.
#include "engine/anim/clips.h"
#include "engine/anim/sequence.h"
#include "game/data/game_data_hub.h"
#include "game/events/event_type.h"
#include "game/localisation/language_manager.h"
#include "game/panels/battle_ui_helper.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/sound/sound_manager.h"
#include "game/tables/challenge.h"
#include "game/ui/battle/running_battle.h"

namespace game {

namespace {

constexpr int PopSound = 4;
constexpr float FadeTime = 0.3f, HideTime = 0.167f;  // seconds

class InGameChallengeInfoCtrl : public UIBase {
 public:
  static void describe(Fields<InGameChallengeInfoCtrl>& f) {
    f.also<UIBase>().need(FIELDS(InGameChallengeInfoCtrl, Animator, BackgroundRoot, GroupRoot, ButtonBackground,
                                 ButtonDifficulty, DifficultyIconImage, DifficultyItems));
  }
  void OnInit() override {
    // Read once, before OpenBanner first sets the alpha to 0. Read later, it could be a value from
    // the middle of a fade.
    dim_ = Colour(BackgroundRoot->colour).a;
    ButtonBackground->onClick = Delegate<>::to<&InGameChallengeInfoCtrl::CloseBanner>(this);
    // The badge only works while the battle is running and BattleUIFlag is 0. The start event in
    // OnShow calls OpenBanner directly, without this check.
    ButtonDifficulty->onClick = Delegate<>::with(this, [this] {
      if (BattleManager::State() == BattleState::InGame && BattleUIHelper::BattleUIFlag == 0) OpenBanner();
    });
  }
  void OnShow() override {
    GroupRoot->setActive(false);
    BackgroundRoot->object().setActive(false);
    ButtonDifficulty->object().setActive(true);
    ButtonBackground->object().setActive(false);
    hearWhileOpen(runningBattle().listener, "InGame_Event_GameStart_ShowChallengeInfo",
                  [this](auto&) { OpenBanner(); });
    // The back key. The pause panel doesn't open while the list pauses the game.
    hearWhileOpen(EventType::ShowGamePause, [this](auto&) { CloseBanner(); });
  }
  // Fills in the badge and the list. Without a row for the challenge, the widgets stay as they
  // are.
  void OnLanguageChange() override {
    const ChallengeRow* challenge = CsvAssistant::GetChallengeCsv().GetRowByKey(runningBattle().start.challengeId);
    if (!challenge) return;
    DifficultyIconImage->setSprite(UIAssistant::GetChallengeLevelIcon(challenge->Level));
    for (size_t i = 0; i < DifficultyItems.size(); ++i) {
      const std::vector<int>& rules = challenge->challengeList;
      // Slots without a rule get 0: rules {12, 7} in four slots give 12, 7, 0, 0. Rules beyond the
      // last slot aren't shown.
      UIAssistant::ShowChallengeRule(*DifficultyItems[i], i < rules.size() ? rules[i] : 0);
    }
  }
  void OnClose() override {
    // Also drops the delayed call from CloseBanner, which would have ended the pause. That is why
    // the pause is released directly on the next line; otherwise the battle could stay paused
    // after the panel has closed.
    killTweens(this);
    pause_.reset();
  }

 private:
  void OpenBanner() {
    // pause_ doubles as the sign that the list is open. It is still held during HideTime, so a
    // press on the badge within 0.167 seconds of closing does nothing.
    if (pause_) return;
    pause_.emplace();
    SoundManager::Instance().PlayUI(PopSound);
    BackgroundRoot->object().setActive(true);
    UIAssistant::SetAlpha(*BackgroundRoot, 0);
    sequence().append(fade(BackgroundRoot, dim_, FadeTime)).real().target(this);
    GroupRoot->setActive(true);
    Animator->play("Show");
    ButtonDifficulty->object().setActive(false);
    ButtonBackground->object().setActive(true);
  }

  // Without a pause there is no list to close, so the back key has no effect here then.
  void CloseBanner() {
    if (!pause_) return;
    Animator->play("Hide");
    BackgroundRoot->object().setActive(false);
    ButtonDifficulty->object().setActive(true);
    ButtonBackground->object().setActive(false);
    // The battle goes on only after HideTime, when the list has had time to disappear. This
    // sequence is what ends the pause, so it must not wait for game time, which stands still until
    // then; hence real().
    sequence().wait(HideTime).call(Delegate<>::with(this, [this] { pause_.reset(); })).real().target(this);
  }

  Ref<Clips> Animator;
  Ref<Image> BackgroundRoot;
  Ref<Object> GroupRoot;
  Ref<ButtonCtrl> ButtonBackground, ButtonDifficulty;
  Ref<Image> DifficultyIconImage;
  std::vector<Ref<Object>> DifficultyItems;  // each has "Text_Name", "Text_Desc" and "ImageIcon"

  float dim_ = 0;                   // the background's alpha in the layout
  std::optional<PauseHold> pause_;  // while the list is open
};

AT_START(registerComponent<InGameChallengeInfoCtrl>("InGameChallengeInfoCtrl"));

}  // namespace
}  // namespace game
