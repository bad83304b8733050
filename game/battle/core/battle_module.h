// A part of a battle that is told when the battle begins and ends. The battle calls each hook on all its modules in the
// order of its list; OnDeInit runs in reverse order.
#pragma once

namespace game {

struct BattleResume;

class BattleModule {
 public:
  virtual ~BattleModule() = default;
  virtual void OnInit() {}       // read the start data here
  virtual void OnEntered() {}    // all modules are initialised
  virtual void OnGameStart() {}  // the battle has become visible
  virtual void OnGameOver() {}
  virtual void OnDeInit() {}
  virtual void SaveResume(BattleResume&) const {}  // save what is needed to resume
};

}  // namespace game
