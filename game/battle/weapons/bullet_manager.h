// What bullets remember between frames: whom they have just hit. And how they end beside their time.
#pragma once

#include <cstdint>
#include <vector>

#include "game/battle/stats/stats_group.h"

namespace game {

class Battle;
struct CBulletRecentHits;
struct CId;

class BulletManager {
 public:
  explicit BulletManager(Battle& battle);

  // May the bullet hit this one now? If so, it may not again for its interval, and never twice in a frame.
  bool ContainHitEntity(CBulletRecentHits& recent, const CId& bullet, int entityIndex);

  // What a bullet leaves behind when it ends, as its row says.
  void FireBulletCreateBullet(int destroyBulletId, const WeaponStats& destroyWeaponStats, vec2 pos, bool isPlayerFire);

  void EndTheirs();  // all of the monsters' go up in smoke

 private:
  struct Hit {  // free: bullet 0
    int bullet, entity;
    float until;
  };
  Hit& placeOf(int bullet, int entity);
  void tidy();

  Battle& battle_;
  std::vector<Hit> hits_;  // those beyond the few that a bullet remembers itself, by hash; tidied when it is full
  size_t used_ = 0;
};

}  // namespace game
