// A ring around the hero that hurts every monster in it, with a wave of light each time. Both are drawn as large as the
// area that its bullets hit.
#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/weapons/weapon_base.h"

namespace game {

namespace {

class Weapon_Garlic : public WeaponBase {  // Warm Glow, Hearthring
 protected:
  void OnInit() override {
    ring_ = battle().view.ShowFx({.id = whole("EffectId"), .scale = radius(), .on = battle().player->PlayerGoIndex});
  }
  void OnDeInit() override { battle().view.EndFx(ring_); }
  void OnStatsChanged() override {
    WeaponBase::OnStatsChanged();
    if (ring_) battle().view.ScaleFx(ring_, radius());
  }
  void Fire(int) override {
    constexpr int wave = 3023;
    const vec2 at = battle().player->Position;
    battle().view.ShowFx({.id = wave, .scale = radius(), .on = battle().player->PlayerGoIndex});
    for (const BulletParam& param : creator_.GetLauncherParams(battle(), 1, at)) {
      battle().factory->CreateBulletEntity(BulletId(), group_, at, true, param);
    }
  }

 private:
  float radius() const { return StatsGroup(group_).MergeBullet(BulletId()).ToBulletStats().ShapeRadius; }

  FxHandle ring_ = 0;
};

AT_START(registerWeapon<Weapon_Garlic>(3, "EffectId"));

}  // namespace

}  // namespace game
