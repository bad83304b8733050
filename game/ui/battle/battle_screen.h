// A battle with all that its player reads and chooses in it: its view, which also opens its panels.
//
//   BattleManager::EnterGame(start, std::make_unique<BattleScreen>());
//   BattleUIHelper::OpenBattleUI();
#pragma once

#include "game/battle/view/battle_scene.h"
#include "game/events/event_value.h"

namespace game {

class BattleScreen final : public BattleScene {
 public:
  void Enter(Battle& battle) override;
  void OpenSkillChoice() override;
  void OpenLottery(const LotteryPanelData& present) override;

 private:
  void OnGameOver(const EventArgs& args);
};

}  // namespace game
