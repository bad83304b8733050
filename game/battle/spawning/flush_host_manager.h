// Nothing uses this yet: weapons fire at once (launcher_creator.h). Volleys that can wait: of a great many in one
// frame, a few are fired in each of the next ones.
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
  void AddHostBullet(const HostBulletParam& param) { _hostBullets.push_back(param); }
  void Update(Battle& battle);

 private:
  std::deque<HostBulletParam> _hostBullets;
};

}  // namespace game
