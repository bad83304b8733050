/*
 * Connects a battle to its panels: requests from the battle open the skill and lottery panels, and
 * the game-over event opens the result.
 */
#include "game/ui/battle/battle_screen.h"

#include "game/battle/core/battle.h"
#include "game/ui/framework/ui_manager.h"

namespace game {

void BattleScreen::Enter(Battle& battle) {
  BattleScene::Enter(battle);
  battle.listener.Add("InGame_Event_GameOver", Listener::Callback::to<&BattleScreen::OnGameOver>(this));
}

void BattleScreen::OpenSkillChoice() { UIManager::Instance().OpenUI(WindowID::InGameSkillLearn); }
void BattleScreen::OpenLottery(const LotteryPanelData& present) {
  UIManager::Instance().OpenUI(WindowID::InGameLottery, present);
}

void BattleScreen::OnGameOver(const EventArgs& args) {
  const auto* over = args.GetValue<GameOverData>(0);
  // Without GameOverData as its first argument, or with immediatelyExit set, the event opens no
  // panel.
  if (over && !over->immediatelyExit) UIManager::Instance().OpenUI(WindowID::InGameGameOver, *over);
}

}  // namespace game
