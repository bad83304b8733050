// Duke Trifle, Master Mainspring and Doctor Orbit, three bosses that roam their arena, fire homing shots, and stop to
// fire a ring of others. Two of them also dash at the hero and leave oil behind. The last one summons others, and now
// and then sends a moon after the hero.
#include <cmath>

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"

namespace game {

namespace {

class Gunner : public ActingMonster {
 protected:
  vec2 Muzzle() const { return position() - vec2(0, 2); }

  // FireOnTheWay never ends, so the roaming is over when the walk is, be it at its goal or at an
  // obstacle. A walk shorter than half a second fires nothing.
  Act Roam(const WeaponData& homing) { return Together(WalkTo(AnotherPlace()), FireOnTheWay(homing)); }
  // A coroutine keeps only the reference to its weapon, so the weapon has to outlive it. The
  // gunners hold it as a local of Fight, which waits meanwhile.
  Act FireOnTheWay(const WeaponData& homing) {
    for (;;) {
      co_await Wait(0.5f);
      const vec2 way = MathVek::GetDirection(AimFrom(position()) + chance().range(-45, 45));
      Fire(homing, Muzzle(), BulletParam_TrackPlayer{0.5f, 45, 90, way});
    }
  }

  Act StopAndFire(const WeaponData& ring) {
    PlayAnimation("Skill01", false);
    AddAnimation("Move", true, 0);
    co_await Wait(0.5f);
    // Twelve bullets leave gaps of 30 degrees, and the random angle puts these elsewhere each
    // time.
    FireRing(ring, Muzzle(), MathVek::RandomAngle(), 12);
    co_await Wait(0.5f);
  }

  Act DashAt(const WeaponData& oil, float longest) {
    constexpr float speed = 5, betweenPatches = 9;
    PlayAnimation("Skill02_1", false);
    co_await Wait(0.5f);
    PlayAnimation("Skill02_2", true);
    // Read only after the wind-up, so what counts is where the hero stands when the dash starts.
    // From then on it goes straight.
    const vec2 way = ToPlayer();
    Face(way);
    // Counts the distance covered, not time. The first patch comes after half a gap: at about 4.5,
    // then 13.5, then 22.5, so a `longest` of 20 leaves two of them.
    for (float gone = 0, untilPatch = betweenPatches / 2; gone <= longest;) {
      const float step = glm::length(DOMoveDirection(way, co_await NextStep(), speed));
      gone += step, untilPatch -= step;
      if (untilPatch < 0) {
        // Adding instead of resetting keeps what the last step went too far, so the patches don't
        // drift apart.
        untilPatch += betweenPatches;
        Fire(oil, position());
      }
      // Looks two steps ahead, so that the dash stops short of the edge.
      if (!battle().player->IsInBarrierInner(position() + way * (2 * step))) break;
    }
    PlayAnimation("Move", true);
    co_await Wait(1);
  }
};

class RingGunner : public Gunner {
  Act Fight() override {
    const WeaponData homing = GetWeaponData("WeaponId1"), ring = GetWeaponData("WeaponId2");
    for (;;) {
      co_await Roam(homing);
      co_await StopAndFire(ring);
      co_await Wait(1);
    }
  }
};

class OilGunner : public Gunner {
  Act Fight() override {
    enum { Firing, Dashing, Roaming };
    const WeaponData homing = GetWeaponData("WeaponId1"), ring = GetWeaponData("WeaponId2");
    const WeaponData oil = GetWeaponData("WeaponId3");
    const float longest = float(GetParam("SpiritDistance"));
    WeightRandomCount skills(2, 3);
    co_await NextStep();  // by now the boss has been announced
    for (;;) {
      switch (skills.GetRandom()) {
        case Firing:
          co_await StopAndFire(ring);
          break;
        case Roaming:
          co_await Roam(homing);
          // Every roaming ends in a dash. The limit of two in a row counts draws, not dashes:
          // Roaming, Dashing, Dashing makes three dashes one after the other.
          [[fallthrough]];
        case Dashing:
          co_await DashAt(oil, longest);
          break;
      }
    }
  }
};

class MoonGunner : public Gunner {
  Act Fight() override {
    enum { Dashing, Firing, Calling };
    const WeaponData homing = GetWeaponData("WeaponId1"), ring = GetWeaponData("WeaponId2");
    const WeaponData oil = GetWeaponData("WeaponId3");
    // A member, because OnUpdate runs outside this act. It has to be set before the first wait, as
    // OnUpdate dereferences it when the first moon is due.
    moon_ = GetWeaponData("WeaponId4");
    const float longest = float(GetParam("SpiritDistance"));
    Crowd crowd = GetCrowd(true);
    WeightRandomCount skills(2, 3);
    for (;;) {
      co_await Roam(homing);
      switch (skills.GetRandom()) {
        case Dashing:
          co_await DashAt(oil, longest);
          break;
        case Firing:
          co_await StopAndFire(ring);
          break;
        case Calling:
          co_await Call(crowd, 1);
          break;
      }
    }
  }

  void OnUpdate(float deltaTime) override {  // fires moons whatever else it does, even while it dies
    ActingMonster::OnUpdate(deltaTime);
    untilMoon_ -= deltaTime;
    if (untilMoon_ > 0) return;
    // Adding keeps the overshoot, so the moons stay on time: at about 5, 25 and 45 seconds.
    untilMoon_ += 20;
    Fire(*moon_, Muzzle(), BulletParam_TrackPlayer{0, 90, INFINITY, ToPlayer()});
  }
  std::optional<WeaponData> moon_;
  float untilMoon_ = 5;
};

AT_START(registerController<RingGunner>(30030, "Death Move Skill01") &&
         registerController<OilGunner>(30031, "Death Move Skill01 Skill02_1 Skill02_2") &&
         registerController<MoonGunner>(30032, "Death Move Skill01 Skill02_1 Skill02_2"));

}  // namespace

}  // namespace game
