// Clocks, and how bullets end.
//
// Any system may mark a bullet. Only SDestroyBullet removes it, early in the next frame, and handles the consequences.
// So a bullet that is marked when it hits still hits everything else that it touches in that frame.
#include <algorithm>

#include "engine/bulk/rows.h"
#include "game/battle/core/battle.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/systems/systems.h"
#include "game/battle/weapons/bullet_manager.h"
#include "game/battle/weapons/weapon_manager.h"

namespace game {

void SInterval(ecs::World& world, float dt) {
  // A clock that is Ok() isn't advanced any more, so Counter stops at the first value that
  // satisfies it.
  world.eachTable<CInterval>([dt](auto, auto clocks) {
    for (CInterval& clock : clocks) clock.Counter += clock.Ok() ? 0 : dt;
  });
}

void SBulletTimeDispose(ecs::World& world, float) {
  static std::vector<int> over;
  // CBulletTimeDispose just selects the bullets; their time is kept in CInterval, which SInterval
  // advances.
  world.eachTable<CBulletTimeDispose, CInterval, CDestroy>([](auto, auto clocks, auto marks) {
    bulk::rowsWhere(over, clocks.size(), [clocks](size_t i) { return clocks[i].Ok(); });
    for (const int row : over) marks[size_t(row)].Destroy = true;
  });
}

void SBulletDistanceDispose(ecs::World& world, float) {
  world.eachTable<CBulletDistanceDispose, CBulletMoveData, CBulletTransformData, CDestroy>(
      [](auto, auto ranges, auto moves, auto places, auto marks) {
        for (size_t i = 0; i < ranges.size(); ++i) {
          // The step about to be taken is charged, so this belongs after the path systems and
          // before SBulletMoveAction. Once the bullet has moved, its step can't be measured any
          // more.
          ranges[i].SurplusDistance -= glm::distance(moves[i].GetPos(), places[i].Position);
          // Written as a negation so that a range that has become NaN ends the bullet, too. The |=
          // keeps marks set by other systems.
          marks[i].Destroy |= !(ranges[i].SurplusDistance > 0);
        }
      });
}

void SBulletBezierDispose(ecs::World& world, float) {
  // SBulletMoveCalculateBezier advances Value. A path with Time 0 is over at once.
  world.each<CBulletMoveBezier, CDestroy>([](CBulletMoveBezier& path, CDestroy& mark) {  //
    mark.Destroy |= path.Time <= path.Value;
  });
}

void SBulletWithWeaponDispose(ecs::World& world, float) {
  WeaponManager& weapons = *battleOf(world).weapons;
  const std::vector<int>& removed = weapons.RemovedWeaponIds;
  if (removed.empty()) return;
  // removed refers to the manager's own list, so that list may be cleared only after this loop.
  world.each<CBulletDestroyWithWeaponId, CDestroy>([&](CBulletDestroyWithWeaponId& owner, CDestroy& mark) {
    mark.Destroy |= std::find(removed.begin(), removed.end(), owner.WeaponId) != removed.end();
  });
  weapons.ClearWeaponRemoveIds();  // this may fire new bullets at once, which have to stay
}

void SDestroyBullet(ecs::World& world, float) {
  // Copied out of the row, because the bullet is gone by the time this is used. Only the pointer
  // to the property is kept, so the property has to outlive the bullet.
  struct Ended {  // those that leave something behind
    const BulletProperty* property;
    int bulletId;
    vec2 at;
    bool isPlayerFire;
  };
  static std::vector<ecs::Entity> gone;
  static std::vector<Ended> ended;
  static std::vector<int> rows;
  gone.clear(), ended.clear();
  // This loop just collects. Removing or firing bullets here would change the tables while they
  // are being walked.
  world.eachTable<CBulletPropertyData, CDestroy, CId, CBulletTransformData>([](auto entities, auto properties,
                                                                               auto marks, auto ids, auto places) {
    bulk::rowsWhere(rows, marks.size(), [marks](size_t i) { return marks[i].Destroy; });
    for (const int index : rows) {
      const auto row = size_t(index);
      gone.push_back(entities[row]);
      const BulletProperty* property = properties[row].Shared;
      // Most of the work is skipped for bullets that leave nothing behind; they are in gone
      // already.
      if (property->FxDestroyId == 0 && !property->DestroyCreateBullet) continue;
      const bool isPlayerFire = !ComponentFlags::ContainFlags(ids[row].ComponentFlags, ComponentFlags::CBulletEnemy);
      ended.push_back({property, ids[row].EntityId, places[row].Position, isPlayerFire});
    }
  });
  // The old bullets go first, so those fired below can't be mixed up with them.
  world.destroy(gone);
  Battle& battle = battleOf(world);
  // ended is static and this loop refers into it, so nothing called from here may run
  // SDestroyBullet again.
  for (const auto& [property, id, at, isPlayerFire] : ended) {
    if (property->FxDestroyId != 0) {
      battle.view.ShowFx({.id = property->FxDestroyId, .at = at, .scale = property->BulletStats.ShapeRadius});
    }
    if (property->DestroyCreateBullet) {
      battle.bullets->FireBulletCreateBullet(id, property->WeaponStats, at, isPlayerFire);
    }
  }
}

}  // namespace game
