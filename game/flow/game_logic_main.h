// The main screen and everything around it, outside a battle.
#pragma once

#include "game/flow/game_logic_manager.h"
#include "game/panels/tips.h"

namespace game {

class GameLogicMain : public IGameLogicStrategy {
 public:
  GameLogicState GetState() const override { return GameLogicState::Outside; }
  void Init() override;
  void Enter() override;
  void EnterAfter() override;
  void Exit() override;
  void OnBackKey() override;

 private:
  void OnEvent(const Event& event);

  Subscriptions heard_;
  TipsManager tips_;
};

}  // namespace game
