// Runaway Sledge, a boss that runs straight on and throws to both sides, or stands and lobs many shots at or around the
// hero.
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

// Follows the hero for 1.5 seconds, then runs and throws sideways, lobs a combo, or lobs a circle
// around the hero. The combo is split in two: LobAtHero adds shots to comboLeft_ and waits for it
// to reach 0, while OnUpdate fires them and counts down. Fight must therefore set combo_,
// interval_ and spread_ before the first combo.
class SideThrower : public ActingMonster {
  Act Fight() override {
    enum { Running, Lobbing, Circling };
    lying_ = {.seconds = 2.5f, .greying = INFINITY, .fades = false};
    interval_ = float(GetParam("ShootComboInterval")), spread_ = float(GetParam("ShootComboRadius"));
    const float radius = float(GetParam("ShootCircleRadius"));
    combo_ = GetWeaponData("ShootComboWeaponIndex");
    const WeaponData circle = GetWeaponData("ShootCircleWeaponIndex");
    WeightRandomCount skills(WeightRandomCount::AnyCount);
    skills.Add(Running, 32), skills.Add(Lobbing, 33), skills.Add(Circling, 34);

    for (;;) {
      PlayAnimation("Move", true);
      co_await Follow(1.5f);
      const int skill = skills.GetRandom();
      if (skill == Running) {
        co_await ThrowSideways(circle);
        continue;
      }
      PlayAnimation("Attack2", false);
      if (skill == Lobbing) {
        co_await Together(LobAtHero(), Follow(INFINITY, 0));
        continue;
      }
      co_await Event("Fire");
      const int count = circle.row->Trajectory;
      // The angle is a whole number: 8 shots stand 45 degrees apart, while 7 stand 51 apart and
      // leave 54 between the last and the first. With a count of 0 the loop is skipped, so nothing
      // is divided by 0.
      for (int i = 0; i < count; ++i) {
        const vec2 way = MathVek::GetDirection(float(360 / count * i));
        Lob(circle, battle().player->Position + way * radius);
      }
      co_await AnimationEnd();
    }
  }

  Act LobAtHero() {
    co_await Event("Fire");
    // Freezes the pose of the throw until OnUpdate has fired the whole combo.
    SetAnimationSpeed(0);
    comboLeft_ += combo_->row->Trajectory;
    while (comboLeft_ > 0) co_await NextStep();
    SetAnimationSpeed(1);
    co_await AnimationEnd();
  }

  Act ThrowSideways(const WeaponData& weapon) {
    constexpr float running = 1.5f, beside = 5;
    PlayAnimation("Skill02_1", true);
    vec2 way;
    co_await Aim({.seconds = 2, .length = 9}, way);
    // Aim must have filled in way by now. This is way turned clockwise by 90 degrees: up (0, 1)
    // gives right (1, 0).
    const vec2 right(way.y, -way.x);
    PlayAnimation("Skill02_2", true);
    const Act run = Dash(way, running, 3), throws = Throws(weapon, right * beside, running);
    co_await Together(run, throws);
    PlayAnimation("Skill02_3", false);
    co_await AnimationEnd();
  }

  Act Throws(const WeaponData& weapon, vec2 right, float seconds) {
    for (;; left_ = !left_) {
      // The + 1 leaves a gap at both ends of the run: a Trajectory of 4 waits 1.5 / 5 = 0.3
      // seconds and throws at 0.3, 0.6, 0.9 and 1.2. The loop has no end of its own; the run sets
      // it.
      co_await Wait(seconds / float(weapon.row->Trajectory + 1));
      const vec2 from = GetPartPosition("ShiTou");
      Fire(weapon, from, BulletParam_Bezier{from + (left_ ? -right : right), from});
    }
  }

  void Lob(const WeaponData& weapon, vec2 target) {
    const vec2 from = GetPartPosition("ShiTou");
    Fire(weapon, from, BulletParam_Bezier{target, from + vec2(0, 2)});
  }

  void OnUpdate(float deltaTime) override {  // lobs what is left of a combo whatever else it does, even while it dies
    ActingMonster::OnUpdate(deltaTime);
    // The clock stands still without a combo, and adding interval_ instead of setting it keeps the
    // rate steady over uneven steps.
    if (comboLeft_ == 0 || (untilLob_ -= deltaTime) > 0) return;
    untilLob_ += interval_;
    --comboLeft_;
    Lob(*combo_, battle().player->Position + Within(spread_));
  }

  std::optional<WeaponData> combo_;
  float interval_ = 0, spread_ = 0, untilLob_ = 0;
  int comboLeft_ = 0;
  bool left_ = false;  // side of the next throw
};
AT_START(registerController<SideThrower>(30014, "Death Move Skill02_1 Skill02_2 Skill02_3 Attack2:Fire"));

}  // namespace

}  // namespace game
