#include "game/battle/monsters/monster_controller.h"

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/util/math_vek.h"
#include "game/tables/weapon.h"

namespace game {

vec2 MonsterController::ToPlayer() const { return MathVek::normalised(battle().player->Position - position()); }
void MonsterController::Face(vec2 way) { data().SetFacing(way.x > 0); }

void MonsterController::FireFan(const WeaponData& weapon, vec2 from, int count, float first, float spacing) {
  const float aim = MathVek::GetAngle(ToPlayer());
  for (int i = 0; i < count; ++i) {
    const vec2 way = MathVek::GetDirection(aim + first + spacing * float(i));
    battle().factory->CreateBullet(weapon.row->BulletID, weapon.stats, from, false, BulletParam_Straight{way},
                                   weapon.row->ID);
  }
}

// Not centred on the hero: an odd one goes to his left.
void MonsterController::Scatter(const WeaponData& weapon) {
  const int number = weapon.row->Trajectory;
  FireFan(weapon, position(), number, -10 * float(number), 20);
}

}  // namespace game
