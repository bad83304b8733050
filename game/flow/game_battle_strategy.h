// A battle, from the request to enter it until the main screen is back. The back key and other windows pause it.
#pragma once

#include "game/events/event_dispatcher.h"
#include "game/flow/game_logic_manager.h"
#include "game/panels/tips.h"

namespace game {

class GameBattleStrategy : public IGameLogicStrategy {
 public:
  ~GameBattleStrategy() override { StopListening(); }  // if the game ends in a battle
  GameLogicState GetState() const override { return GameLogicState::InGame; }
  void Init() override;
  void Enter() override;
  void EnterAfter() override;
  void Exit() override;
  void OnUpdate() override;
  void OnBackKey() override;

 private:
  void OnApplicationPause(const Event&) { Pause(); }
  void OnFocus(bool focused) {
    if (!focused) Pause();
  }
  void Pause();
  void StopListening();

  TipsManager tips_;
};

}  // namespace game
