// Throws bombs that land in a circle around the hero. Each clip starts at another angle.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/weapons/weapon_base.h"

namespace game {

namespace {

class Weapon_FireBomb : public WeaponBase {  // Jam Jars, Marmalade Rain
 protected:
  void OnReloadFinish(int) override { startAngle_ = chance().range(0, 360); }
  void Fire(int trajectory) override {
    const vec2 from = battle().player->Position;
    LauncherOther other;
    if (trajectory == 1) {  // one after the other: each has its place in the circle
      other.number = startAngle_ + 360 / float(weaponStats_.Trajectory) * float(clip_->Trajectory);
    }
    for (const BulletParam& param : creator_.GetLauncherParams(battle(), trajectory, from, other)) {
      battle().factory->CreateBullet(BulletId(), weaponStats_, from, true, param);
    }
  }

 private:
  float startAngle_ = 0;
};

AT_START(registerWeapon<Weapon_FireBomb>(2));

}  // namespace

}  // namespace game
