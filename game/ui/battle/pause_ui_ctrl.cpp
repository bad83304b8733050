#include "game/ui/battle/pause_ui_ctrl.h"

#include "engine/app/input.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/session/game_mode_data.h"
#include "game/localisation/language_manager.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/services/sound/sound_manager.h"
#include "game/ui/battle/running_battle.h"
#include "game/ui/framework/ui_manager.h"

namespace game {

namespace {

constexpr int ResumeKey = keys::Gamepad + 1, QuitKey = keys::Gamepad + 7;

void quit() {
  runningBattle().GameOver(false, true);
  GameModeData::LeaveBattle();
}

const bool known = registerComponent<PauseUICtrl>("PauseUICtrl");

}  // namespace

void PauseUICtrl::describe(Fields<PauseUICtrl>& f) {
  f.also<UIBase>().need(FIELDS(PauseUICtrl, ButtonResume, ButtonBack, ButtonSound, ButtonDPSMeter, SoundOnGO,
                               SoundOffGO, Text_KillCount, Text_Gold, SkillGroup, SupplyGroup));
}

void PauseUICtrl::OnInit() {
  ButtonResume->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
  ButtonBack->onClick = Delegate<>::to<&PauseUICtrl::AskToQuit>(this);
  ButtonSound->onClick = Delegate<>::to<&PauseUICtrl::ToggleSound>(this);
  ButtonDPSMeter->onClick = Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::InGameDpsMeter); });
}

void PauseUICtrl::OnShow() {
  pause_.emplace();
  SdkAnalytics::Track_OpenWindow("PAUSE");
  const Battle& battle = runningBattle();
  Text_KillCount->set(LanguageManager::Instance().FormatCount(battle.killCount));
  Text_Gold->set(LanguageManager::Instance().FormatCount(battle.rewards->GetGoldTotal()));
  SkillGroup->ShowPlayerWeaponSkills(*battle.skills);
  SupplyGroup->ShowPlayerSupplies(*battle.skills);
  ShowSound();
}

void PauseUICtrl::OnUpdate() {
  if (keyDown(QuitKey)) AskToQuit();
  if (keyDown(ResumeKey)) CloseSelf();
}

void PauseUICtrl::ToggleSound() {  // each for itself, so one that was off alone comes on
  SoundManager::Instance().ChangeMusic();
  SoundManager::Instance().ChangeSound();
  ShowSound();
}

void PauseUICtrl::ShowSound() {
  const bool on = SoundManager::Instance().GetMusicEnable() || SoundManager::Instance().GetSoundEnable();
  SoundOnGO->setActive(on);
  SoundOffGO->setActive(!on);
}

// The back key closes this panel and leaves the question, so that has a pause of its own.
void PauseUICtrl::AskToQuit() {
  if (UIManager::Instance().TryGetUI(WindowID::PopCommon)) return;
  GameDataHub::SetPause(true);
  const LanguageManager& language = LanguageManager::Instance();
  UIManager::Instance().ShowPopCommon({.Title = language.GetLanguageByTID("Tips_TitleHome"),
                                       .Content = language.GetLanguageByTID("Tips_ContentHome"),
                                       .SureText = language.GetLanguageByTID("PausePanelExitPopResume"),
                                       .CancelText = language.GetLanguageByTID("PausePanelExitPopExit"),
                                       .ShowCloseButton = false,
                                       .TwoButtons = true,
                                       .MaskCloses = false,
                                       .OnCancel = quit,
                                       .OnClosed = [] { GameDataHub::SetPause(false); }});
}

}  // namespace game
