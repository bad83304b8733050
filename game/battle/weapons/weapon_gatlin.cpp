// Sprays shots from between two barrels, in the direction in which the hero walks.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/util/math_vek.h"
#include "game/battle/weapons/weapon_base.h"

namespace game {

namespace {

class Weapon_Gatlin : public WeaponBase {  // Grand Grinder
 protected:
  void Fire(int) override {
    const BattlePlayerState& player = *battle().player;
    const float place = chance().range(0, 1), spread = number("AngularSpacing");
    const vec2 from = glm::mix(player.GatlinFirePoint1, player.GatlinFirePoint2, place);
    const float angle = MathVek::GetAngle(player.AimDirection) + spread * (2 * place - 1);
    battle().factory->CreateBulletEntity(BulletId(), group_, from, true,
                                         BulletParam_Straight{MathVek::GetDirection(angle)});
  }
};

AT_START(registerWeapon<Weapon_Gatlin>(5, "AngularSpacing"));

}  // namespace

}  // namespace game
