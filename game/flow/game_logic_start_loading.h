// The start-up: brings everything that the main screen needs, then goes there.
#pragma once

#include "engine/app/routine.h"
#include "game/engine.h"
#include "game/flow/game_logic_manager.h"

namespace game {

class GameLogicStartLoading : public IGameLogicStrategy {
 public:
  GameLogicState GetState() const override { return GameLogicState::StartLoading; }
  void Enter() override;
  void EnterAfter() override;

 private:
  Routine StartLoadingInit();
};

}  // namespace game
