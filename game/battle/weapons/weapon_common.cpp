// Weapons that only throw what their row says, from where the hero stands.
#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/weapons/weapon_base.h"
#include "game/tables/choices.h"

namespace game {

namespace {

class Weapon_Common : public WeaponBase {
 protected:
  void Fire(int trajectory) override { fire(trajectory, 0); }
  // Shared by both classes here; they differ only in the id that goes to the factory with each
  // bullet, 0 or the weapon's own.
  void fire(int trajectory, int withWeaponId) {
    const BattlePlayerState& player = *battle().player;
    vec2 from = IsCustomizedWeapon(HeldWeapon::Shotgun) ? player.ShotgunFirePoint : player.Position;
    for (const BulletParam& param : creator_.GetLauncherParams(battle(), trajectory, from)) {
      // A Const parameter carries its own place, so the bullet is created there instead of at the
      // hero.
      if (const auto* placed = std::get_if<BulletParam_Const>(&param)) from = placed->position;
      battle().factory->CreateBulletEntity(BulletId(), group_, from, true, param, withWeaponId);
    }
  }
};

class Weapon_Common_BulletDestroyWithWeapon : public Weapon_Common {  // Ring Lanterns
 protected:
  void Fire(int trajectory) override { fire(trajectory, WeaponId()); }
};

// Rows choose between the two by weapon_class_id, 0 or -1. Neither registers keys, so reading
// Params through number() would throw.
AT_START(registerWeapon<Weapon_Common>(0) && registerWeapon<Weapon_Common_BulletDestroyWithWeapon>(-1));

}  // namespace

}  // namespace game
