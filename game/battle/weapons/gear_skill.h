// What a piece of gear does besides its stats. It doesn't fire on its own: it listens to what happens to the hero and
// reacts, mostly by changing the hero's stats for a while.
//
//   class Weapon_JetPowerShoes : public GearSkill {
//     void OnInit() override {
//       hear(battle().player->OnDamaged, [this](auto...) { tougher_.give({{StatsGroup::ApReduce, 5}}, 2); });
//     }
//     Boost tougher_{*this};
//   };
//
// When the piece is removed, its listeners and boosts end with it.
#pragma once

#include <limits>

#include "game/battle/core/battle.h"
#include "game/battle/weapons/weapon_base.h"
#include "game/tables/weapon.h"

namespace game {

class GearSkill : public WeaponBase {
 protected:
  // Changes of the hero's stats that start and end together.
  class Boost {
   public:
    enum Look { Unseen, Shown };  // on the hero, as long as it lasts
    explicit Boost(GearSkill& gear, Look look = Unseen) : gear_(gear), look_(look) { gear.boosts_.push_back(this); }
    Boost(const Boost&) = delete;

    // Replaces what it gave so far. Giving the same again only restarts its time.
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

  void hearKills(std::function<void(vec2 at)> answer);

  BattlePlayerState& hero() const { return *battle().player; }
  void fire(vec2 at);
  bool isRested(float seconds);  // true at most once in that many seconds
  float rest_ = 0;               // seconds until then

  void OnUpdate(float dt) override;
  void OnDeInit() override;
  void Fire(int) final {}

 private:
  std::vector<Boost*> boosts_;
};

}  // namespace game
