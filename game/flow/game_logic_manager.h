// What the game is busy with at the moment: loading, the main screen or a battle.
//
// There is one strategy for each state, made at its first entry and used again for all later ones. A change runs
//   new Init, old BeforeEnterNextStrategy, new Enter, old Exit, (the new one is current now) new EnterAfter.
#pragma once

#include <map>
#include <memory>

#include "engine/app/routine.h"
#include "game/engine.h"
#include "game/framework/singleton.h"

namespace game {

enum class GameLogicState { None, StartLoading, Login, Outside, InGame };

class IGameLogicStrategy {
 public:
  virtual ~IGameLogicStrategy() = default;
  virtual GameLogicState GetState() const = 0;
  virtual void OnCreate() {}
  virtual void Init() {}
  virtual void Enter() {}
  virtual void EnterAfter() {}
  virtual void BeforeEnterNextStrategy() {}
  virtual void Exit() {}
  virtual void OnUpdate() {}   // every frame while it is current
  virtual void OnBackKey() {}  // after it, when the back key went down
};

class GameLogicManager : public SingleClass<GameLogicManager> {
 public:
  void ChangeStrategy(GameLogicState state, bool immediate = true);  // else one step at the end of each frame

  IGameLogicStrategy* GetCurrentStrategy() const { return current; }
  template <class T>
  T* GetCurrentStrategy() const {  // throws when the current one is of another class
    return current ? &dynamic_cast<T&>(*current) : nullptr;
  }
  GameLogicState GetCurrentState() const { return current ? current->GetState() : GameLogicState::None; }

  void OnUpdate(float) override;
  void Pause(bool paused) override;
  void Destroy() override;

 private:
  static std::unique_ptr<IGameLogicStrategy> CreateStrategy(GameLogicState state);
  void finishChange(IGameLogicStrategy& next);
  Routine changeSlowly(IGameLogicStrategy& next);

  std::map<GameLogicState, std::unique_ptr<IGameLogicStrategy>> strategies;
  IGameLogicStrategy* current = nullptr;
};

}  // namespace game
