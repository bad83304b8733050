// The start-up: brings everything that the main screen needs, then goes there. It shows how far it has got.
//
// At the first entry it reads the tables and the player's data, signs him in and prepares the first battle. Later ones,
// after he has deleted his account, only sign him in again.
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
  void OnBackKey() override;

 private:
  struct Bar;
  struct Join;
  Routine StartLoadingInit();
  Routine StartLoadingReLogin();
  static void SignIn(const std::shared_ptr<Join>& join);

  bool hasLoadedOnce = false;
};

}  // namespace game
