// Uncle Root, a boss that rushes at the hero three times, or burrows and comes up where the hero was.
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/framework/weight_random.h"
#include "game/tables/entity.h"

namespace game {

namespace {

class Digger : public ActingMonster {
  Act Fight() override {
    enum { Rushing, Digging };
    const JsonObject& params = row().ControllerParam;
    const WeaponData stomp = GetWeaponData(params.whole("WeaponId", 50009));
    // Only Run gets this, not Aim, so `creep` can stay 0 and no box warns of the rush.
    const Rush rush{.speed = float(params.number("DashSpeedRatio", 5)),
                    .seconds = float(params.number("DashTime", 1.3)),
                    .runs = "Move"};
    const auto below = float(params.number("FlashMoveWaitTime", 2)), haste = float(params.number("DigSpeedRatio", 1.5));
    WeightRandomCount skills(3);
    skills.Add(Digging, params.whole("WeightDig", 40)), skills.Add(Rushing, params.whole("WeightDash", 60));

    for (;;) {
      PlayAnimation("Move", true);
      co_await Follow(2);
      if (skills.GetRandom() == Digging) {
        co_await Burrow(stomp, below, haste);
        continue;
      }
      for (int i = 0; i < 3; ++i) {
        // As nothing aims here, this pause is the hero's only notice before each rush.
        co_await Wait(0.3f);
        co_await Run(rush);
      }
    }
  }

  Act Burrow(const WeaponData& stomp, float seconds, float haste) {
    SetEcsStateDisable(CommonState);
    SetAnimationSpeed(2);
    PlayAnimation("Skill01", false);
    // At double speed, these 0.3 seconds show the first 0.6 of "Skill01".
    co_await Wait(0.3f);
    SetAnimationSpeed(haste);
    // The hero's place is read once, before the boss disappears, which leaves the hero `seconds`
    // to get away. The circle has the size of the stomp's reach, so it shows what the stomp below
    // covers.
    co_await ComeUp(battle().player->Position, seconds, ReachOf(stomp));
    // Otherwise the haste would carry over into "Skill02" and the walk after it.
    SetAnimationSpeed(1);
    PlayAnimation("Skill02", false);
    Fire(stomp, position());
    battle().view.PlaySound(StompSound);
    co_await Wait(0.7f);
  }
};
AT_START(registerController<Digger>(30050, "Death Move Skill01 Skill02"));

}  // namespace

}  // namespace game
