/*
 * Opens the panels of a battle and shows or hides the bars that go with them, with the challenge
 * info only in a challenge.
 */
#include "game/panels/battle_ui_helper.h"

#include "game/panels/ui_neighbours.h"

namespace game {

void BattleUIHelper::OpenBattleUI() {
  // The counter outlives a battle, so each one has to start from zero.
  BattleUIFlag = 0;
  UIManager::Instance().OpenUI(WindowID::Joystick);
  UIManager::Instance().OpenUI(WindowID::InGameBattle);
  ShowBattleOverlays();
}

void BattleUIHelper::ShowBattleOverlays() {
  UIManager& manager = UIManager::Instance();
  manager.ShowExpBar();
  manager.ShowBossHp();
  if (uiNeighbours().isChallenge()) manager.ShowChallengeInfo();
}

void BattleUIHelper::HideBattleOverlays() {
  UIManager& manager = UIManager::Instance();
  manager.HideExpBar();
  manager.HideBossHp();
  if (uiNeighbours().isChallenge()) manager.HideChallengeInfo();
}

}  // namespace game
