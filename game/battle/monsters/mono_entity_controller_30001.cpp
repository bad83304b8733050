// A boss that now fires a fan, now calls others into his arena; neither more than twice in a row.
#include "game/battle/core/battle.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/framework/weight_random.h"

namespace game {

namespace {

class MonoEntityController30001 : public ActingMonster {
  Act Fight() override {
    enum { Fire, Calling };
    constexpr int fireSound = 44;
    constexpr vec2 muzzle(0.8f, 0.2f);
    const WeaponData weapon = GetWeaponData("WeaponId");
    const int id = int(GetParam("CallId")), count = int(GetParam("CallCount")), most = int(GetParam("CallMaxCount"));
    const int fallen = battle().killCount;  // whoever falls in the battle, called or not, makes room for another one
    WeightRandomCount skills(2);
    skills.Add(Fire, 10), skills.Add(Calling, 10);

    for (int called = 0;;) {
      co_await Follow(2);
      if (skills.GetRandom() == Fire) {
        const bool left = ToPlayer().x < 0;
        Face(ToPlayer());
        battle().view.PlaySound(fireSound);
        PlayAnimation("Skill01", false);
        AddAnimation("Move", true, 0);
        FireFan(weapon, position() + vec2(left ? -muzzle.x : muzzle.x, muzzle.y), 3, -20, 20);
      } else if (called + count - (battle().killCount - fallen) <= most) {
        called += count;
        co_await Call(id, PlacesInArena(count), 2);
      }
    }
  }
};
const bool known = ClassHelper::registerClass<MonoEntityController, MonoEntityController30001>(30001);

}  // namespace

}  // namespace game
