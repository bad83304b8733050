// Oilcan Olga, Crater Kate and Rustbucket, three bosses that roam their arena and stop now and then to drop patches and
// bombs. The last one shakes them off behind its back.
#include "game/battle/core/battle.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/framework/weight_random.h"
#include "game/tables/entity.h"

namespace game {

namespace {

class TrapLayer : public ActingMonster {
  Act Fight() override {
    constexpr float warned = 2;  // seconds, unless its row says otherwise
    const bool shakes = row().ControllerId == 30047;
    const float speed = float(GetParam("SpeedRatio"));
    const WeaponData first = GetWeaponData("WeaponId1"), second = GetWeaponData("WeaponId2");
    std::optional<WeaponData> third;  // a boss that has one never drops the first
    if (row().ControllerId == 30025) third = GetWeaponData("WeaponId3");
    WeightRandomCount drops(2, 2);

    Stage roaming;  // only moves on when it is stepped
    roaming.begin(Roam(speed));
    for (float walking = 1.5f;; walking = 1.2f) {
      for (float left = walking; left > 0;) {
        const float deltaTime = co_await NextStep();
        roaming.step(deltaTime);
        left -= deltaTime;
      }
      co_await Wait(0.3f);

      const vec2 at = shakes ? Beside({-2.2f, -1}) : position();
      const WeaponData& dropped = drops.GetRandom() == 1 ? second : third ? *third : first;
      Fire(dropped, at);
      if (&dropped == &first) {
        const auto seconds = float(row().ControllerParam.number("WarningWaitTime", warned));
        battle().view.ShowWarningCircle(at, ReachOf(first), seconds);
      }
      if (!shakes) continue;
      PlayAnimation("Skill01", false);
      co_await Wait(1.2f);
      PlayAnimation("Move", true);
    }
  }

  Act Roam(float speed) {
    for (;;) co_await WalkTo(AnotherPlace(), speed);
  }
};
AT_START(registerController<TrapLayer>(30024, "Death") && registerController<TrapLayer>(30025, "Death") &&
         registerController<TrapLayer>(30047, "Death Move Skill01"));

}  // namespace

}  // namespace game
