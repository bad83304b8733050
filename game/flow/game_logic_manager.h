// The state that the game is in: loading, the main screen or a battle.
//
// Each state has one strategy, which is created at the first entry and reused. A change calls, in this order:
//   new Init, old BeforeEnterNextStrategy, new Enter, old Exit, (now the new one is current) new EnterAfter.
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
  virtual void OnBackKey() {}  // after OnUpdate, if the back key was pressed
};

class GameLogicManager : public SingleClass<GameLogicManager> {
 public:
  void ChangeStrategy(GameLogicState state, bool immediate = true);  // not immediate: one step at the end of each frame

  IGameLogicStrategy* GetCurrentStrategy() const { return current_; }
  template <class T>
  T* GetCurrentStrategy() const {  // throws if the current one has another class
    return current_ ? &dynamic_cast<T&>(*current_) : nullptr;
  }
  GameLogicState GetCurrentState() const { return current_ ? current_->GetState() : GameLogicState::None; }

  void OnUpdate(float) override;
  void Pause(bool paused) override;
  void Destroy() override;

 private:
  static std::unique_ptr<IGameLogicStrategy> CreateStrategy(GameLogicState state);
  void finishChange(IGameLogicStrategy& next);
  Routine changeSlowly(IGameLogicStrategy& next);

  std::map<GameLogicState, std::unique_ptr<IGameLogicStrategy>> strategies_;
  IGameLogicStrategy* current_ = nullptr;
};

}  // namespace game
