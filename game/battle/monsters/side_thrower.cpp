// Runaway Sledge, a boss that runs straight on and throws to both sides, or stands and lobs many shots at or around the
// hero.
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"
#include "game/tables/entity.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

class SideThrower : public ActingMonster {
  Act Fight() override {
    enum { Running, Lobbing, Circling };
    const float interval = float(GetParam("ShootComboInterval")), spread = float(GetParam("ShootComboRadius"));
    const float radius = float(GetParam("ShootCircleRadius"));
    const WeaponData combo = GetWeaponData("ShootComboWeaponIndex"), circle = GetWeaponData("ShootCircleWeaponIndex");
    WeightRandomCount skills(WeightRandomCount::AnyCount);
    skills.Add(Running, 32), skills.Add(Lobbing, 33), skills.Add(Circling, 35);

    for (;;) {
      PlayAnimation("Move", true);
      co_await Follow(1.5f);
      const int skill = skills.GetRandom();
      if (skill == Running) {
        co_await ThrowSideways(circle);
        continue;
      }
      PlayAnimation("Attack2", false);
      co_await Event("Fire");
      if (skill == Lobbing) {
        SetAnimationSpeed(0);
        for (int left = combo.row->Trajectory; left > 0; --left) {
          co_await Wait(interval);
          Face(ToPlayer());
          Lob(combo, battle().player->Position + Within(spread));
        }
        SetAnimationSpeed(1);
      } else {
        const int count = circle.row->Trajectory;
        for (int i = 0; i < count; ++i) {
          const vec2 way = MathVek::GetDirection(float(360 / count * i));
          Lob(circle, battle().player->Position + way * radius);
        }
      }
      co_await AnimationEnd();
    }
  }

  Act ThrowSideways(const WeaponData& weapon) {
    constexpr float running = 1.5f, beside = 5;
    PlayAnimation("Skill02_1", true);
    vec2 way;
    co_await Aim({.seconds = 2, .length = 9}, way);
    const vec2 right(way.y, -way.x);
    PlayAnimation("Skill02_2", true);
    const Act run = Dash(way, running, 3), throws = Throws(weapon, right * beside, running);
    co_await Together(run, throws);
    PlayAnimation("Skill02_3", false);
    co_await AnimationEnd();
  }

  Act Throws(const WeaponData& weapon, vec2 right, float seconds) {
    for (;; left_ = !left_) {
      co_await Wait(seconds / float(weapon.row->Trajectory + 1));
      const vec2 from = GetPartPosition("ShiTou");
      Fire(weapon, from, BulletParam_Bezier{from + (left_ ? -right : right), from});
    }
  }

  void Lob(const WeaponData& weapon, vec2 target) {
    const vec2 from = GetPartPosition("ShiTou");
    Fire(weapon, from, BulletParam_Bezier{target, from + vec2(0, 2)});
  }

  bool left_ = false;  // side of the next throw
};
AT_START(registerController<SideThrower>(30014, "Death Move Skill02_1 Skill02_2 Skill02_3 Attack2:Fire"));

}  // namespace

}  // namespace game
