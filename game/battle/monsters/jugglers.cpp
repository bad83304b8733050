// Jack Spring, The Great Bounce and Duchess Helium, three bosses that wander through the arena and throw bouncing
// balls. The second one mostly leaps, and fires a ring of bullets where it lands. The third one summons others.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"

namespace game {

namespace {

class Juggler : public ActingMonster {
 protected:
  struct Balls {
    // Must not be empty, as Juggle draws one of them for each ball.
    std::vector<WeaponData> weapons;
    int count, bounces;
  };

  Act Walk(vec2 to, float speed) {
    SetAnimationSpeed(1);
    PlayAnimation("Move", true);
    co_await WalkTo(to, speed);
  }
  vec2 Anywhere() const { return AnotherPlace(0); }

  // Plays the throw at double speed. If the animation is too short for the release, nothing is thrown.
  Act Juggle(const Balls& balls) {
    constexpr float release = 0.2f;
    // At double speed the animation takes half as long: 1 second becomes 0.5, the ball leaves at
    // 0.2, and the next throw begins 0.3 later.
    const float length = GetAnimationTime("Skill01") / 2;
    SetAnimationSpeed(2);
    for (int i = 0; i < balls.count; ++i) {
      Face(ToPlayer());
      PlayAnimation("Skill01", false);
      co_await Wait(std::min(release, length));
      if (length > release) {
        const float aim = AimFrom(position()) + chance().range(-30, 30);
        // The upper end is excluded, so the index stays below the size.
        const WeaponData& weapon = balls.weapons[size_t(chance().pick(0, int(balls.weapons.size())))];
        Fire(weapon, position(), BulletParam_StraightFlyBack{MathVek::GetDirection(aim), balls.bounces, data().Index});
      }
      co_await AnimationEnd();
    }
    // The speed outlasts the animation, so without this a leap or a pause after the throws would
    // play twice as fast.
    SetAnimationSpeed(1);
  }
};

class WalkingJuggler : public Juggler {
  Act Fight() override {
    const float speed = float(GetParam("MoveSpeedRatio"));
    const Balls balls{{GetWeaponData("WeaponId1"), GetWeaponData("WeaponId2")}, 4, 2};
    for (;;) {
      PlayAnimation("Move", true);
      co_await Wait(1.3f);
      co_await Walk(Anywhere(), speed);
      co_await Juggle(balls);
    }
  }
};

class LeapingJuggler : public Juggler {
  Act Fight() override {
    enum { Walking, Leaping };
    const float speed = float(GetParam("MoveSpeedRatio"));
    const Balls balls{{GetWeaponData("WeaponId1"), GetWeaponData("WeaponId2")}, 1, 2};
    const WeaponData ring = GetWeaponData("WeaponId3");
    WeightRandomCount ways(4);
    // Leaping has four times the weight, but the limit of four in a row forces a walk now and
    // then.
    ways.Add(Leaping, 80), ways.Add(Walking, 20);
    for (;;) {
      co_await Wait(0.5f);
      if (ways.GetRandom() == Walking) {
        co_await Walk(Near(), speed);
      } else {
        PlayAnimation("Move", false);
        co_await Leap(Near(), {.seconds = 1, .height = 5, .curve = 3});
        // Eight bullets, 45 degrees apart, around the place where it came down. The random angle
        // keeps the gaps from being learnt.
        FireRing(ring, position(), chance().range(0, 360), 8);
      }
      co_await Juggle(balls);
    }
  }

  // Draws from the whole arena until a place is no more than 10 away. The number of draws is
  // limited, since near places may be rare; after 31 misses it heads for the middle instead.
  vec2 Near() const {
    constexpr float far = 10;
    for (int draws = 31; draws > 0; --draws) {
      const vec2 place = Anywhere();
      if (glm::distance(place, position()) <= far) return place;
    }
    const vec2 middle = battle().player->BarrierCenter - position();
    // The smaller length keeps it from passing the middle: from 25 away it goes 10, from 6 away it
    // ends right there.
    return position() + MathVek::normalised(middle) * std::min(far, glm::length(middle));
  }
};

class CallingJuggler : public Juggler {
  Act Fight() override {
    enum { Throwing, Calling };
    const float speed = float(GetParam("MoveSpeedRatio"));
    const Balls balls{{GetWeaponData("WeaponId1")}, 3, 1};
    Crowd crowd = GetCrowd(true);
    WeightRandomCount skills(2, 2);
    co_await Wait(0.5f);
    while (true) {
      co_await Walk(Anywhere(), speed);
      if (skills.GetRandom() == Calling) {
        co_await Call(crowd, 1);
      } else {
        co_await Juggle(balls);
        PlayAnimation("Move", true);
        // Only the throws are followed by a pause; after a call it walks on at once.
        co_await Wait(2);
      }
    }
  }
};

// Juggle times the release in seconds, so "Skill01" needs no event after a colon.
AT_START(registerController<WalkingJuggler>(30038, "Death Move Skill01") &&
         registerController<LeapingJuggler>(30039, "Death Move Skill01") &&
         registerController<CallingJuggler>(30040, "Death Move Skill01"));

}  // namespace

}  // namespace game
