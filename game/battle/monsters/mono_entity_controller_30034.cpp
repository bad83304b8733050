// Two bosses that dash at the hero, turn to his side and fire fans that way. The second may leap beside him instead.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/entities/go_manager.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"
#include "game/tables/entity.h"
#include "game/tables/stats.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

// Each round follows the hero for two seconds, then dashes or leaps, and fires one fan attack from
// where that ends. Row 30035 is the one that leaps, and it has a fourth weapon.
class MonoEntityController30034 : public ActingMonster {
  Act Fight() override {
    enum { Quick, Big, Dash, Jump };
    const bool leaps = row().ControllerId == 30035;
    const WeaponData slow = GetWeaponData("WeaponId1"), quick = GetWeaponData("WeaponId2");
    // Without a fourth weapon both names hold the same one, so the draw between them further down
    // changes nothing.
    const WeaponData big = GetWeaponData("WeaponId3"), otherBig = leaps ? GetWeaponData("WeaponId4") : big;
    const auto even = [] { return chance().pick(0, 2) == 0; };
    WeightRandomCount moves(2), attacks(2);
    moves.Add(Dash, 10), moves.Add(Jump, 10);
    attacks.Add(Quick, 15), attacks.Add(Big, 10);

    for (;;) {
      PlayAnimation("Move01", true);
      co_await Follow(2);
      // The move is only drawn for the boss that leaps; the other always dashes.
      if (leaps && moves.GetRandom() == Jump) {
        const vec2 hero = battle().player->Position, beside(even() ? 8 : -8, 0);
        // If the spot 8 to the drawn side fails the arena check, he lands on the hero's other
        // side.
        co_await Leap(battle().player->IsInBarrier(hero + beside, 4) ? hero + beside : hero - beside, 1.5f, 5);
      } else {
        SetAnimationSpeed(2);
        // Fixed for the whole dash, so he can run past the hero.
        const vec2 way = ToPlayer();
        Face(way);
        for (float left = 1.2f; left > 0;) {
          const float deltaTime = co_await NextStep();
          DOMoveDirection(way, deltaTime, 4);
          left -= deltaTime;
        }
        SetAnimationSpeed(1);
        constexpr float steep = 0.2588f;  // 15 degrees: he stands right above or below
        // ToPlayer has length 1, so its x tells how steep the way is. Too steep means no attack,
        // as the fans only go left or right, and he follows again.
        if (std::abs(ToPlayer().x) <= steep) continue;
      }

      const vec2 side(ToPlayer().x > 0 ? 1 : -1, 0);
      // Fan places the muzzle by the facing, so he must turn before firing.
      Face(side);
      if (attacks.GetRandom() == Quick) {
        const WeaponData& weapon = leaps || even() ? quick : slow;
        const float length = GetAnimationTime("Skill01");
        PlayAnimation("Skill01", false);
        co_await Wait(0.7f);
        for (int i = 0; i < 3; ++i) {
          co_await Wait(0.15f);
          // Seven shots 20 degrees apart cover 60 degrees to each side, eleven at 15 cover 75.
          Fan(weapon, {3.6f, 1}, side, leaps ? 7 : 11, leaps ? 20 : 15);
        }
        // 0.7 seconds and three times 0.15 have passed, so this waits out the rest of the
        // animation.
        co_await Wait(length - 1.15f);
      } else {
        const float length = GetAnimationTime("Skill02");
        PlayAnimation("Skill02", false);
        co_await Wait(0.45f);
        Fan(even() ? big : otherBig, {2.5f, 3.3f}, side, 3, 30);
        co_await Wait(length - 0.45f);
      }
    }
  }

 private:
  // Writes the position directly, so nothing on the way stops him. Capping t at 1 makes the last
  // step end the blend exactly at the goal; without a curve he glides there in a straight line.
  Act Leap(vec2 to, float seconds, float height) {  // over everything
    const vec2 from = position();
    const Curve* curve = CsvAssistant::GetCurve(3);
    Face(to - from);
    for (float t = 0; t < 1;) {
      t = std::min(t + co_await NextStep() / seconds, 1.f);
      const vec2 up(0, curve ? curve->at(t) * height : 0);
      battle().go->bodies.at[size_t(data().Index)] = glm::mix(from, to, t) + up;
    }
  }
  void Fan(const WeaponData& weapon, vec2 muzzle, vec2 way, int count, float spacing) {
    const vec2 from = position() + vec2(data().FacingRight ? muzzle.x : -muzzle.x, muzzle.y);
    // Centres the fan on the given way: 3 shots at 30 degrees start 30 before it and end 30 after
    // it.
    const float first = MathVek::GetAngle(way) - float(count - 1) * spacing / 2;
    for (int i = 0; i < count; ++i) {
      const BulletParam_Straight launch{MathVek::GetDirection(first + float(i) * spacing)};
      battle().factory->CreateBullet(weapon.row->BulletID, weapon.stats, from, false, launch, weapon.row->ID);
    }
  }
};
const bool known = ClassHelper::registerClass<MonoEntityController, MonoEntityController30034>(30034) &&
                   ClassHelper::registerClass<MonoEntityController, MonoEntityController30034>(30035);

}  // namespace

}  // namespace game
