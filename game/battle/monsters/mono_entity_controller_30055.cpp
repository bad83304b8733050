// A boss that throws a rock, calls others into his arena, or rushes through it and scatters stones at its edge.
#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/monster_controller.h"

namespace game {

namespace {

// Walking is the hub: after 3 to 5 seconds it draws a rush, a throw or a call, and each of them
// leads back to it.
class MonoEntityController30055 : public MonsterController {
  enum { Walk = 1, Rush = 2, Throw = 3, Calling = 5, Aim = 6, AfterThrow = 7 };

  int GetDefaultStateID() const override { return Walk; }

  void OnInit() override {
    const WeaponData stones = GetWeaponData("WeaponId1"), rock = GetWeaponData("WeaponId2");
    const int count = int(GetParam("CallCount")), most = int(GetParam("CallMaxCount"));
    const int charges = int(GetParam("ChargeTime"));

    AddFollow({.state = Walk,
               .seconds = {3, 5},
               .next =
                   [=, this] {
                     const int next[] = {Aim, Throw, Calling};
                     // Set before every draw, though only the rush uses it, so that a new rush
                     // always starts with its full number.
                     ChargeTimes = charges;
                     ChangeState(next[chance().pick(0, 3)]);
                   },
               .animation = "Move"});
    AddCharge({.aim = Aim,
               .rush = Rush,
               .after = Walk,
               .creep = 0.5f,
               .speed = 5,
               .toArenaEdge = true,
               .atEnd = [=, this] { Scatter(stones); },
               .aimAnimation = "Skill02_1",
               .rushAnimation = "Skill02_2"});
    AddCall({.state = Calling,
             .after = Walk,
             .id = int(GetParam("CallId")),
             .count = count,
             .seconds = 2,
             .place = [this] { return battle().player->GetRandomPosInBarrier(0.5f, 1); },
             .may =
                 [=, this] {  // so many in his whole life
                   // Only granted calls are counted, and a group comes whole or not at all: with
                   // groups of 2 and a limit of 5, two calls pass and the third is refused, since
                   // 6 is more than 5.
                   const bool room = called_ + count <= most;
                   if (room) called_ += count;
                   return room;
                 },
             .animation = "Skill01_2"});

    // The actions keep a reference to their state, so it must stay at its address as long as they
    // can run.
    State& aim = CreateState(Throw);
    aim.AddEnterAction([this, &aim] {
      // Set on entering, because the last visit left the timer at or below zero. The rock leaves
      // when it runs out.
      aim.Timer = 0.8f;
      PlayAnimation("Skill01", false);
    });
    aim.AddUpdateAction([=, this, &aim](float deltaTime) {
      if ((aim.Timer -= deltaTime) > 0) return;
      FireFan(rock, GetPartPosition("ShiTou"), 1, 0, 0);
      ChangeState(AfterThrow);
    });
    // A pause of one second before it walks again.
    State& rest = CreateState(AfterThrow);
    rest.AddEnterAction([&rest] { rest.Timer = 1; });
    rest.AddUpdateAction([this, &rest](float deltaTime) {
      if ((rest.Timer -= deltaTime) <= 0) ChangeState(Walk);
    });
  }

  int called_ = 0;
};
const bool known = ClassHelper::registerClass<MonoEntityController, MonoEntityController30055>(30055);

}  // namespace

}  // namespace game
