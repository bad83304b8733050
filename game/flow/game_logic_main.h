// The main screen and everything around it, outside a battle.
#pragma once

#include "game/flow/game_logic_manager.h"
#include "game/panels/tips.h"

namespace game {

class GameLogicMain : public IGameLogicStrategy {
 public:
  ~GameLogicMain() override { Listen(false); }  // if the game ends here
  GameLogicState GetState() const override { return GameLogicState::Outside; }
  void Init() override;
  void Enter() override;
  void EnterAfter() override;
  void Exit() override;
  void OnBackKey() override;

 private:
  void Listen(bool on);
  void OnEvent(const Event& event);

  TipsManager tips_;
};

}  // namespace game
