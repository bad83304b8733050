// A battle, from the request to enter it until the main screen is back. The back key and other windows pause it.
#pragma once

#include "game/events/subscriptions.h"
#include "game/flow/game_logic_manager.h"
#include "game/panels/tips.h"

namespace game {

class GameBattleStrategy : public IGameLogicStrategy {
 public:
  GameLogicState GetState() const override { return GameLogicState::InGame; }
  void Init() override;
  void EnterAfter() override;
  void Exit() override;
  void OnUpdate() override;
  void OnBackKey() override;

 private:
  void Pause();

  Subscriptions heard_;
  TipsManager tips_;
};

}  // namespace game
