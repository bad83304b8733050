// A battle, from the request to enter it until the main screen is back: the back key and the background pause it.
#pragma once

#include "game/events/event_dispatcher.h"
#include "game/flow/game_logic_manager.h"
#include "game/ui/framework/tips.h"

namespace game {

class GameBattleStrategy : public IGameLogicStrategy {
 public:
  ~GameBattleStrategy() override { StopListening(); }  // the game may end here
  GameLogicState GetState() const override { return GameLogicState::InGame; }
  void Init() override;
  void Enter() override;
  void EnterAfter() override;
  void Exit() override;
  void OnBackKey() override;

 private:
  void OnApplicationPause(const Event&);
  void StopListening();

  TipsManager tips;
};

}  // namespace game
