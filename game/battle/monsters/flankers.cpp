// The Long Moon and King Saucer, two bosses that dash at the hero, then fire fans to that side. The second one may leap
// beside the hero instead.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/framework/weight_random.h"
#include "game/tables/entity.h"

namespace game {

namespace {

class Flanker : public ActingMonster {
  Act Fight() override {
    enum { Quick, Big, Rush, Jump };
    const bool leaps = row().ControllerId == 30035;
    const WeaponData slow = GetWeaponData("WeaponId1"), quick = GetWeaponData("WeaponId2");
    // Only the leaping boss needs a fourth weapon in its row. For the other one both big shots are
    // the same, and the draw between them changes nothing.
    const WeaponData big = GetWeaponData("WeaponId3"), otherBig = leaps ? GetWeaponData("WeaponId4") : big;
    const auto even = [] { return chance().pick(0, 2) == 0; };
    WeightRandomCount moves(2), attacks(2);
    moves.Add(Jump, 10), moves.Add(Rush, 10);
    attacks.Add(Quick, 15), attacks.Add(Big, 10);

    for (;;) {
      PlayAnimation("Move01", true);
      co_await Follow(2);
      // The boss that can't leap stops at `leaps`, draws nothing and dashes every time.
      if (leaps && moves.GetRandom() == Jump) {
        const vec2 hero = battle().player->Position, beside(even() ? 8 : -8, 0);
        const bool free = battle().player->IsInBarrier(hero + beside, 4);
        co_await Leap(free ? hero + beside : hero - beside, {.seconds = 1.5f, .height = 5, .curve = 3});
      } else {
        SetAnimationSpeed(2);
        co_await Dash(ToPlayer(), 1.2f, 4);
        SetAnimationSpeed(1);
        constexpr float steep = 0.2588f;  // 15 degrees: the hero is right above or below
        // The fans only go sideways and would miss. With the hero 1 to the side and 5 up, x is
        // about 0.2 and the attack is left out; with 2 to the side it is 0.37 and the boss fires.
        if (std::abs(ToPlayer().x) <= steep) continue;
      }

      // Has to come before `side`, which depends on the facing: 90 is right, 270 is left.
      Face(ToPlayer());
      const float side = data().FacingRight ? 90 : 270;
      if (attacks.GetRandom() == Quick) {
        // The leaping boss always takes `quick`. The other one draws before the loop, so its three
        // fans are alike.
        const WeaponData& weapon = leaps || even() ? quick : slow;
        PlayAnimation("Skill01", false);
        co_await Wait(0.7f);
        for (int i = 0; i < 3; ++i) {
          co_await Wait(0.15f);
          // Seven bullets 20 degrees apart span 120 degrees, eleven at 15 span 150.
          FireFan(weapon, Beside({3.6f, 1}), side, leaps ? 7 : 11, leaps ? 20 : 15);
        }
        co_await AnimationEnd();
      } else {
        PlayAnimation("Skill02", false);
        co_await Wait(0.45f);
        FireFan(even() ? big : otherBig, Beside({2.5f, 3.3f}), side, 3, 30);
        co_await AnimationEnd();
      }
    }
  }
};
AT_START(registerController<Flanker>(30034, "Death Move01 Skill01 Skill02") &&
         registerController<Flanker>(30035, "Death Move01 Skill01 Skill02"));

}  // namespace

}  // namespace game
