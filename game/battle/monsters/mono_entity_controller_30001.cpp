// A boss that now fires a fan, now calls others into his arena; neither more than twice in a row.
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/monsters/monster_controller.h"
#include "game/framework/weight_random.h"

namespace game {

namespace {

class MonoEntityController30001 : public MonsterController {
  enum { Idle, Fire, Calling };

  int GetDefaultStateID() const override { return Idle; }

  void OnInit() override {
    const int count = int(GetParam("CallCount")), most = int(GetParam("CallMaxCount"));
    const WeaponData weapon = GetWeaponData("WeaponId");
    skills_.Add(Fire, 10);
    skills_.Add(Calling, 10);
    AddFollow({.state = Idle, .seconds = vec2(2), .next = [this] { ChangeState(skills_.GetRandom()); }});
    CreateState(Fire)
        .AddEnterAction([=, this] {
          constexpr int fireSound = 44;
          constexpr vec2 muzzle(0.8f, 0.2f);
          const bool left = ToPlayer().x < 0;
          Face(ToPlayer());
          battle().view.PlaySound(fireSound);
          PlayAnimation("Skill01", false);
          AddAnimation("Move", true, 0);
          FireFan(weapon, position() + vec2(left ? -muzzle.x : muzzle.x, muzzle.y), 3, -20, 20);
        })
        .AddUpdateAction([this](float) { ChangeState(Idle); });
    // Whoever falls in the battle, called or not, makes room for another one.
    AddCall({.state = Calling,
             .after = Idle,
             .id = int(GetParam("CallId")),
             .count = count,
             .seconds = 2,
             .place = [this] { return battle().player->GetRandomPosInBarrier(0.5f, 1); },
             .may =
                 [=, this, fallen = battle().killCount] {
                   const bool room = called_ + count - (battle().killCount - fallen) <= most;
                   if (room) called_ += count;
                   return room;
                 }});
  }

  WeightRandomCount skills_{2};
  int called_ = 0;
};
const bool known = ClassHelper::registerClass<MonoEntityController, MonoEntityController30001>(30001);

}  // namespace

}  // namespace game
