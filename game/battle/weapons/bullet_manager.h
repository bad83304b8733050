// Remembers whom bullets have just hit, and creates what bullets leave behind when they end.
#pragma once

#include <vector>

#include "game/battle/stats/stats_group.h"

namespace game {

class Battle;
struct CBulletRecentHits;
struct CId;

class BulletManager {
 public:
  explicit BulletManager(Battle& battle);

  // True if the bullet may hit this character now. If so, further hits are blocked for its interval, at least a frame.
  bool ContainHitEntity(CBulletRecentHits& recent, const CId& bullet, int entityIndex);

  // What a bullet leaves behind when it ends, as its row says.
  void FireBulletCreateBullet(int destroyBulletId, const WeaponStats& destroyWeaponStats, vec2 pos, bool isPlayerFire);

  void EndTheirs();  // all bullets of monsters vanish in smoke

 private:
  struct Hit {  // bullet 0: free
    int bullet, entity;
    float until;
  };
  Hit& placeOf(int bullet, int entity);
  void tidy();

  Battle& battle_;
  std::vector<Hit> hits_;  // hits that don't fit into CBulletRecentHits; a hash table, tidied when it is full
  size_t used_ = 0;
};

}  // namespace game
