/*
 * Gives the monsters their shared aiming and firing. Directions and places are worked out from the
 * hero's position and the monster's own, and fans and rings are split into single shots that all
 * go through Fire, which has the factory create the bullet.
 */
#include "game/battle/monsters/monster_controller.h"

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/util/math_vek.h"
#include "game/tables/weapon.h"

namespace game {

vec2 MonsterController::ToPlayer() const { return MathVek::normalised(battle().player->Position - position()); }
float MonsterController::AimFrom(vec2 from) const { return MathVek::GetAngle(battle().player->Position - from); }
void MonsterController::Face(vec2 way) { data().SetFacing(way.x > 0); }
vec2 MonsterController::Within(float radius) {
  // The root spreads the places evenly over the disc: a draw of 0.25 gives half the radius, which
  // encloses a quarter of the area.
  const float share = std::sqrt(chance().range(0, 1));  // drawn first: compilers differ in the order within a line
  return MathVek::GetDirection(MathVek::RandomAngle()) * radius * share;
}
// Mirrors by the facing, whereas AtHand mirrors by the side the hero is on, whichever way the
// monster looks.
vec2 MonsterController::Beside(vec2 offset) const {
  return position() + vec2(data().FacingRight ? offset.x : -offset.x, offset.y);
}
vec2 MonsterController::AtHand(vec2 offset) const {
  return position() + vec2(ToPlayer().x < 0 ? -offset.x : offset.x, offset.y);
}

void MonsterController::Fire(const WeaponData& weapon, vec2 from, const BulletParam& launch) {
  battle().factory->CreateBullet(weapon.row->BulletID, weapon.stats, from, false, launch, weapon.row->ID);
}

void MonsterController::FireFan(const WeaponData& weapon, vec2 from, float aim, int count, float spacing) {
  for (int i = 0; i < count; ++i) {
    // Centred on the aim: 3 shots at 20 degrees go to -20, 0 and 20, but 2 go to -10 and 10, with
    // none in the middle.
    const float angle = aim + (float(i) - float(count - 1) / 2) * spacing;
    Fire(weapon, from, BulletParam_Straight{MathVek::GetDirection(angle)});
  }
}

void MonsterController::FireRing(const WeaponData& weapon, vec2 from, float first, int count) {
  for (int i = 0; i < count; ++i) {
    Fire(weapon, from, BulletParam_Straight{MathVek::GetDirection(first + 360 * float(i) / float(count))});
  }
}

// Aims 10 degrees to the left of the hero, so that one shot of an even number flies straight at the hero.
void MonsterController::Scatter(const WeaponData& weapon) {
  FireFan(weapon, position(), AimFrom(position()) - 10, weapon.row->Trajectory, 20);
}

// Gives 0 when the bullet has no row or no shape.
float MonsterController::ReachOf(const WeaponData& weapon) {
  const BulletRow* bullet = CsvAssistant::GetBulletCsv().GetRowByKey(weapon.row->BulletID);
  return bullet && !bullet->ShapeParam.empty() ? weapon.row->ShapeRate * bullet->ModelScale * bullet->ShapeParam[0] : 0;
}

}  // namespace game
