// The pause panel: the hero's skills, the sound switch, and the way to the main screen.
#include "game/battle/core/reward_collector.h"
#include "game/data/game_data_hub.h"
#include "game/features/battles/game_mode_data.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/sound/sound_manager.h"
#include "game/ui/battle/running_battle.h"
#include "game/ui/battle/skill_item.h"

namespace game {

namespace {

// The figures and skills are read once, in OnShow, and only the sound switch is refreshed while
// the panel is open.
class PauseUICtrl : public UIBase {
 public:
  static void describe(Fields<PauseUICtrl>& f) {
    f.also<UIBase>().need(FIELDS(PauseUICtrl, ButtonResume, ButtonBack, ButtonSound, ButtonDPSMeter, SoundOnGO,
                                 SoundOffGO, Text_KillCount, Text_Gold, SkillGroup, SupplyGroup));
  }
  void OnInit() override {
    ButtonResume->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    ButtonBack->onClick = Delegate<>::to<&PauseUICtrl::AskToQuit>(this);
    ButtonSound->onClick = Delegate<>::to<&PauseUICtrl::ToggleSound>(this);
    ButtonDPSMeter->onClick = Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::InGameDpsMeter); });
  }
  void OnShow() override {
    // Taken before runningBattle(), which throws outside a battle; the hold then stays until
    // OnClose.
    pause_.emplace();
    SdkAnalytics::Track_OpenWindow("PAUSE");
    const Battle& battle = runningBattle();
    Text_KillCount->set(std::to_string(battle.killCount));
    Text_Gold->set(std::to_string(battle.rewards->GetGoldTotal()));
    SkillGroup->ShowPlayerWeaponSkills(*battle.skills);
    SupplyGroup->ShowPlayerSupplies(*battle.skills);
    ShowSound();
  }
  // Does nothing if there is no hold, so closing twice does no harm.
  void OnClose() override { pause_.reset(); }

 private:
  void ToggleSound() {  // toggles sound and music separately, so one that was off alone comes on
    SoundManager::Instance().ChangeMusic();
    SoundManager::Instance().ChangeSound();
    // Both settings are read again, since a press needn't change the picture: with music on and
    // sound off, the two swap and the switch still shows on.
    ShowSound();
  }

  void ShowSound() {
    // Off is shown only when both are off.
    const bool on = SoundManager::Instance().GetMusicEnable() || SoundManager::Instance().GetSoundEnable();
    SoundOnGO->setActive(on);
    SoundOffGO->setActive(!on);
  }

  // The buttons are used the other way round: the sure button carries the text for resuming and
  // the cancel button the one for leaving, so LeaveBattle hangs on OnCancel. Changing the texts
  // means moving the handler too. With no close button and a mask that doesn't close, the player
  // has to choose one of the two.
  void AskToQuit() {
    GameDataHub::SetPause(true);
    UIManager::Instance().ShowPopCommon({.Title = say("Tips_TitleHome"),
                                         .Content = say("Tips_ContentHome"),
                                         .SureText = say("PausePanelExitPopResume"),
                                         .CancelText = say("PausePanelExitPopExit"),
                                         .ShowCloseButton = false,
                                         .TwoButtons = true,
                                         .MaskCloses = false,
                                         .OnCancel = GameModeData::LeaveBattle,
                                         .OnClosed = [] { GameDataHub::SetPause(false); }});
  }

  Ref<ButtonCtrl> ButtonResume, ButtonBack, ButtonSound, ButtonDPSMeter;
  Ref<Object> SoundOnGO, SoundOffGO;
  Ref<Text> Text_KillCount, Text_Gold;
  // The member has the same name as its type, so the type needs game:: in front.
  Ref<game::SkillGroup> SkillGroup, SupplyGroup;
  // Filled from OnShow to OnClose.
  std::optional<PauseHold> pause_;
};

AT_START(registerComponent<PauseUICtrl>("PauseUICtrl"));

}  // namespace
}  // namespace game
