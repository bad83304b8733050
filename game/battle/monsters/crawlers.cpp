// Two nests on legs. Mother Twig dashes and bites, or spits in all directions. Widow Twig dashes three times while it
// turns after the hero, spits fans, or summons others.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/battle/util/math_vek.h"
#include "game/framework/weight_random.h"

namespace game {

namespace {

class Crawler : public ActingMonster {
 protected:
  Crawler() { lying_ = {.seconds = 2, .greying = 1}; }
  Act Pose() {
    PlayAnimation("Angry", false);
    co_await Wait(1.5f);
  }
  void StartDash(vec2 way) {
    Face(way);
    battle().view.PlaySound(ChargeSound);
    PlayAnimation("Skill02_2", true);
  }

  // Fires a volley each time that the beak opens.
  Act Spit(const WeaponData& weapon, float seconds, float speed) {
    PlayAnimation("Spit", true);
    // The volleys hang on the animation's events, so its speed sets the rate of fire: at speed 3,
    // 1.5 seconds hold as many as 4.5 would at normal speed.
    SetAnimationSpeed(speed);
    // Volleys never returns by itself; For drops it when the time is up.
    co_await For(seconds, Volleys(weapon));
    SetAnimationSpeed(1);
  }
  virtual void Volley(const WeaponData& weapon, vec2 beak) = 0;

 private:
  Act Volleys(const WeaponData& weapon) {
    for (;;) {
      co_await Event("Spit");
      battle().view.PlaySound(VolleySound);
      Volley(weapon, GetPartPosition("Venom"));
    }
  }
};

class BitingCrawler : public Crawler {
  Act Fight() override {
    enum { Spitting, Dashing };
    const WeaponData weapon = GetWeaponData("WeaponId");
    WeightRandomCount skills(2, 2);
    for (;;) {
      PlayAnimation("Move", true);
      co_await Follow(3);
      co_await Pose();
      if (skills.GetRandom() == Dashing) {
        StartDash(ToPlayer());
        co_await Dash(ToPlayer(), 1, 5);
        PlayAnimation("Melee", true);
        co_await Wait(3);
      } else {
        turned_ = chance().range(0, 60);
        co_await Spit(weapon, 1.5f, 3);
      }
    }
  }

  void Volley(const WeaponData& weapon, vec2 beak) override {  // every 20 degrees, in the gaps of the volley before
    turned_ += 10;
    // Steps of 100 degrees wrap round to multiples of 20 (0, 100, 200, 300, 40 and so on), so 20
    // bullets fill all 18 directions, and two of these twice.
    FireFan(weapon, beak, AimFrom(beak) + turned_ - 50, 20, 100);
  }
  float turned_ = 0;
};

class PursuingCrawler : public Crawler {
  Act Fight() override {
    enum { Spitting, Calling, Dashing };
    const WeaponData weapon = GetWeaponData("WeaponId");
    // Lives as long as the fight, because Call keeps its counts in it. Made anew in the loop, the
    // crowd would forget how many it has called.
    Crowd crowd = GetCrowd(true);
    WeightRandomCount skills(2, 3);
    for (;;) {
      PlayAnimation("Move", true);
      co_await Follow(chance().range(1.2f, 1.7f));
      switch (skills.GetRandom()) {
        case Dashing:
          co_await Pose();
          for (int i = 0; i < 3; ++i) co_await Pursue();
          co_await Wait(0.5f);
          break;
        case Spitting:
          co_await Spit(weapon, 1.6f, 1.5f);
          break;
        case Calling:
          co_await Call(crowd, 1, 0);
          break;
      }
    }
  }

  Act Pursue() {
    constexpr float turning = 7;  // degrees a second
    // Each dash starts straight at the hero, but turns by no more than about 10.5 degrees in its
    // 1.5 seconds, so stepping aside late still helps.
    float heading = AimFrom(position());
    StartDash(ToPlayer());
    for (float left = 1.5f; left > 0;) {
      const float deltaTime = co_await NextStep(), most = turning * deltaTime;
      // The remainder picks the shorter turn: from heading 350 to aim 10 the difference is -340,
      // which becomes 20. In a step of 0.02 seconds, only 0.14 of that is turned.
      heading += std::clamp(std::remainder(AimFrom(position()) - heading, 360.f), -most, most);
      DOMoveDirection(MathVek::GetDirection(heading), deltaTime, 8);
      left -= deltaTime;
    }
  }

  void Volley(const WeaponData& weapon, vec2 beak) override {
    FireFan(weapon, beak, AimFrom(beak) + chance().range(-10, 10), 3, 30);
  }
};

// After the colon stands the event that Volleys waits for.
AT_START(registerController<BitingCrawler>(30002, "Death Move Angry Skill02_2 Spit:Spit Melee") &&
         registerController<PursuingCrawler>(30029, "Death Move Angry Skill02_2 Spit:Spit"));

}  // namespace

}  // namespace game
