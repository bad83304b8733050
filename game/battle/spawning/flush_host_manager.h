// A queue for volleys that can wait: when there are very many in one frame, it fires a few in each of the next ones.
// The game's weapons fire at once instead (launcher_creator.h).
#pragma once

#include <deque>

#include "game/battle/stats/stats_group.h"

namespace game {

class Battle;

struct HostBulletParam {
  game::WeaponStats WeaponStats;
  int BulletId = 0;
  vec2 Pos{0};
  int Trajectory = 0;
  bool IsPlayerFire = false;
};

class FlushHostManager {
 public:
  void AddHostBullet(const HostBulletParam& param) { hostBullets_.push_back(param); }
  void Update(Battle& battle);

 private:
  std::deque<HostBulletParam> hostBullets_;
};

}  // namespace game
