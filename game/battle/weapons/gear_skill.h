// What a piece of gear does beside its numbers. It fires nothing by itself: it hears what happens to the hero and
// answers, mostly by changing his stats for a while.
//
//   class Weapon_JetPowerShoes : public GearSkill {
//     void OnInit() override {
//       hear(battle().player->OnDamaged, [this](auto...) { tougher_.give({{StatsGroup::ApReduce, 5}}, 2); });
//     }
//     Boost tougher_{*this};
//   };
//
// With the piece goes all that it hears and gives.
#pragma once

#include <limits>

#include "game/battle/core/battle.h"
#include "game/battle/weapons/weapon_base.h"
#include "game/tables/weapon.h"

namespace game {

class GearSkill : public WeaponBase {
 protected:
  // Changes of the hero's stats that come and go together.
  class Boost {
   public:
    enum Look { Unseen, Shown };  // on him, as long as it lasts
    explicit Boost(GearSkill& gear, Look look = Unseen) : gear_(gear), look_(look) { gear.boosts_.push_back(this); }
    Boost(const Boost&) = delete;

    // In place of what it gave until now. The same once more only begins its time anew.
    void give(std::vector<StatsItem> changes, float seconds = std::numeric_limits<float>::infinity());
    void end() { give({}); }
    bool isOn() const { return !handles_.empty(); }
    void step(float dt);

   private:
    GearSkill& gear_;
    const Look look_;
    std::vector<StatsItem> given_;
    std::vector<int> handles_;
    float left_ = 0;
  };

  template <class... A, class F>
  void hear(Calls<A...>& calls, F answer) {
    const auto call = Delegate<A...>::with({}, std::move(answer));
    calls += call;
    unhear_.push_back([&calls, call] { calls -= call; });
  }

  void hearKills(std::function<void(vec2 at)> answer);

  BattlePlayerState& hero() const { return *battle().player; }
  void fire(vec2 at);
  bool isRested(float seconds);  // true at most once in so many seconds
  float rest = 0;                // seconds until then

  void OnUpdate(float dt) override;
  void OnDeInit() override;
  void Fire(int) final {}

 private:
  std::vector<Boost*> boosts_;
  std::vector<std::function<void()>> unhear_;
};

}  // namespace game
