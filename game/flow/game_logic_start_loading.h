// The start-up: loads everything that the main screen needs, shows the progress, and then opens it.
//
// The first time, it reads the tables and the player's data, signs the player in and preloads the first battle. Later,
// after the player has deleted the account, it only signs in again.
#pragma once

#include "engine/app/routine.h"
#include "game/engine.h"
#include "game/flow/game_logic_manager.h"

namespace game {

class GameLogicStartLoading : public IGameLogicStrategy {
 public:
  GameLogicState GetState() const override { return GameLogicState::StartLoading; }
  void Enter() override;
  void OnBackKey() override;

 private:
  struct Bar;
  struct Join;
  Routine StartLoadingInit();
  Routine StartLoadingReLogin();
  static void SignIn(const std::shared_ptr<Join>& join);

  bool hasLoadedOnce_ = false;
};

}  // namespace game
