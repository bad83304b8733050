// Weapons that only throw what their row says, from where the hero stands.
#include <cmath>

#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/systems/bullet_components.h"
#include "game/battle/util/math_vek.h"
#include "game/battle/weapons/weapon_base.h"
#include "game/tables/choices.h"

namespace game {

namespace {

class Weapon_Common : public WeaponBase {
 protected:
  void Fire(int trajectory) override { fire(trajectory, 0); }
  void fire(int trajectory, int withWeaponId) {
    const BattlePlayerState& player = *battle().player;
    vec2 from = IsCustomizedWeapon(HeldWeapon::Shotgun) ? player.ShotgunFirePoint : player.Position;
    for (BulletParam& param : creator_.GetLauncherParams(battle(), trajectory, from)) {
      if (const auto* placed = std::get_if<BulletParam_Const>(&param)) from = placed->position;
      if (auto* orbit = std::get_if<BulletParam_Satellite>(&param)) from = join(*orbit);
      battle().factory->CreateBulletEntity(BulletId(), group_, from, true, param, withWeaponId);
    }
  }

 private:
  // New bullets start where the old ones still circle, so that nobody sees the change.
  vec2 join(BulletParam_Satellite& orbit) const {
    const float speed = StatsGroup(group_).MergeBullet(BulletId()).ToBulletStats().Speed;
    orbit.CurrentAngle += float(std::fmod(speed * battle().time(), 360));
    return battle().player->Position + orbit.Distance * MathVek::GetDirection(orbit.CurrentAngle);
  }
};

class Weapon_Common_BulletDestroyWithWeapon : public Weapon_Common {  // Ring Lanterns
 protected:
  void Fire(int trajectory) override {
    battle().world.each<CBulletDestroyWithWeaponId, CDestroy>(
        [this](CBulletDestroyWithWeaponId& owner, CDestroy& mark) {
          mark.Destroy |= owner.WeaponId == WeaponId();  // the new ones take their places
        });
    fire(trajectory, WeaponId());
  }
};

AT_START(registerWeapon<Weapon_Common>(0) && registerWeapon<Weapon_Common_BulletDestroyWithWeapon>(-1));

}  // namespace

}  // namespace game
