/*
 * Ends a battle behind a screen transition, and at program start gives the other panels their
 * answers about the battle.
 */
#include "game/ui/battle/leave_battle.h"

#include "game/battle/core/battle_manager.h"
#include "game/data/game_data_hub.h"
#include "game/ui/framework/battle_ui_helper.h"
#include "game/ui/framework/ui_neighbours.h"
#include "game/ui/framework/ui_screen_util.h"

namespace game {

// What the other panels ask about a battle.
static const bool served = (
    uiNeighbours().isInBattle = [] { return BattleManager::State() != BattleState::Outside; },
    uiNeighbours().isChallenge = [] { return BattleManager::Current() && BattleManager::Current()->isChallengeMode(); },
    true);

void LeaveBattle() {
  GameDataHub::SetPause(true);
  UIScreenUtil::PlayTransition([] {
    // The panels close while the battle still exists, because runningBattle() throws once there is
    // none.
    BattleUIHelper::CloseBattleUI();
    BattleManager::FinishBattle();
    GameDataHub::ResetPause();
    UIScreenUtil::HideTransitionUI();
  });
}

}  // namespace game
