// The battle as players see it: the scene, its music, and the panels that it opens.
#pragma once

#include "game/arena/battle_scene.h"

namespace game {

class BattleStage : public BattleScene {
 public:
  void Enter(Battle& battle) override;
  void Leave() override;
  void OpenSkillChoice() override;
  void OpenLottery(const LotteryPanelData& present) override;
  void OpenGameOver(const GameOverData& over) override;
};

}  // namespace game
