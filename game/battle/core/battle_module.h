// A part of a battle that is told when it begins and ends. The battle lists them and calls each hook in that order, the
// last one backwards.
#pragma once

namespace game {

struct BattleResume;

class BattleModule {
 public:
  virtual ~BattleModule() = default;
  virtual void OnInit() {}       // reads what the battle was given
  virtual void OnEntered() {}    // everybody has done so
  virtual void OnGameStart() {}  // the curtain is up
  virtual void OnGameOver() {}
  virtual void OnDeInit() {}
  virtual void SaveResume(BattleResume&) const {}  // at any moment: what it needs to go on from there
};

}  // namespace game
