// The game's own battle, held at a fixed size: the hero walks in a square and shoots in all directions, monsters close
// in and shoot, and everything that is destroyed or collected is replaced in the same frame.
//
// It reads the game's tables but replaces the numbers in the rows that it uses, so balancing them doesn't affect it.
// The same seed and input give the same battle.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "game/battle/core/battle.h"
#include "game/battle/core/battle_view.h"
#include "game/battle/stats/stats_group.h"

class HeldBattle {
 public:
  struct Size {
    int monsters = 2048, bullets = 4096, pickups = 20480;  // monsters include the hero and those that dissolve
  };
  explicit HeldBattle(Size size, uint64_t seed = 1, game::BattleView* shown = nullptr);
  ~HeldBattle();

  void frame();
  void frame(engine::vec2 way);  // moves the hero this way
  engine::vec2 detour{0};        // added to the hero's own way

  // Over all frames so far.
  struct Counts {
    int64_t hits = 0, kills = 0, shots = 0, collected = 0;
  };
  Counts counts() const { return counts_; }

  uint64_t fingerprint();  // a hash of all entities and the hero's numbers

 private:
  struct Launch {
    int weaponId, bulletId, share;
    game::StatsGroup group;
  };
  void refill();

  const Size size_;
  game::BattleView view_;
  std::unique_ptr<game::Battle> battle_;
  std::vector<Launch> launches_;
  Counts counts_;
  int frames_ = 0;
  size_t nextLaunch_ = 0, nextMonster_ = 0;
};
