// Coats that revive the hero. Better ones make the hero stronger after every revive, whatever caused it.
#include <algorithm>
#include <nlohmann/json.hpp>

#include "game/battle/actors/task_death_handler.h"
#include "game/battle/weapons/gear_skill.h"

namespace game {

namespace {

class Coat : public GearSkill {
 public:
  std::string GetResumeString() const override {
    nlohmann::ordered_json kept;
    for (size_t i = 0; i < kind_.revives.size(); ++i) kept[kind_.revives[i].name] = i < used_;
    kept["RevCount"] = risen_;
    return kept.dump();
  }

 protected:
  struct Revive {
    const char* name;  // in a saved battle, which tells whether it has been used
    int weight;
    const char* needs = nullptr;  // a key that the coat's row must have
  };
  struct Kind {
    std::vector<Revive> revives;          // in the order in which they are used
    const char *better, *attack, *speed;  // keys: whether revives make the hero stronger; by how much
    const char* health = nullptr;         // key: the health after a revive, in percent; none: all of it
  };
  explicit Coat(Kind kind) : kind_(std::move(kind)) {}

  void OnInit() override {
    const JsonObject before = GetResumeData();
    const float health = kind_.health ? number(kind_.health) : 100;
    for (const Revive& revive : kind_.revives) {
      if (before.whole(revive.name)) {
        ++used_;
      } else if (!revive.needs || has(revive.needs)) {
        hero().DeathTask.Add({revive.weight, health, WeaponId()});
      }
    }
    constexpr int most = 100;
    rise(std::clamp(before.whole("RevCount"), 0, most));
    hear(hero().OnRevived, [this](int by) {
      used_ += by == WeaponId();
      rise(1);
    });
  }

 private:
  void rise(int times) {
    risen_ += times;
    if (!has(kind_.better)) return;
    std::vector<StatsItem> changes;
    for (int i = 0; i < risen_; ++i) {
      changes.push_back({StatsGroup::ApRate, number(kind_.attack)});
      changes.push_back({StatsGroup::EntityMoveSpeedRate, number(kind_.speed)});
    }
    stronger_.give(changes);
  }

  const Kind kind_;
  Boost stronger_{*this};
  size_t used_ = 0;
  int risen_ = 0;
};

using Death = TaskDeathHandler;

class Weapon_PowerArmor : public Coat {  // Scarecrow's Coat
 public:
  Weapon_PowerArmor()
      : Coat({{{"RevUsed", Death::Death_Revive_PowerArmor}},
              "Upgrade",
              "ReviveApRate",
              "ReviveMoveSpeedRate",
              "ReviveHpPercent"}) {}
};

class Weapon_EternalTechnologyClothe : public Coat {  // Evergreen Cape
 public:
  Weapon_EternalTechnologyClothe()
      : Coat({{{"Rev1", Death::Death_Revive_EternalTechnologyClothe_1},
               {"Rev2", Death::Death_Revive_EternalTechnologyClothe_2, "UpgradeRed"}},
              "UpgradePurple",
              "UpgradePurple_ApRate",
              "UpgradePurple_MoveSpeedRate"}) {}
};

AT_START(registerWeapon<Weapon_PowerArmor>(28, "ReviveHpPercent [Upgrade ReviveApRate ReviveMoveSpeedRate]") &&
         registerWeapon<Weapon_EternalTechnologyClothe>(
             33, "[UpgradePurple UpgradePurple_ApRate UpgradePurple_MoveSpeedRate UpgradeRed]"));

}  // namespace

}  // namespace game
