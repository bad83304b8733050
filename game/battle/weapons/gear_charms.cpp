// Charms that make supplies stronger.
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/weapons/gear_skill.h"
#include "game/battle/weapons/supplies.h"
#include "game/tables/drop.h"

namespace game {

namespace {

// A subclass only says which supplies count and how much; apply turns that into one boost, built
// anew from the learned supplies each time. As give replaces the earlier boost, nothing is added
// twice.
class Charm : public GearSkill {
 protected:
  using Shares = std::vector<std::pair<int, float>>;  // supply, and the share of its effect to add
  virtual Shares shares(const std::vector<int>& learned) const = 0;

  void OnInit() override {
    hear(battle().skills->SupplyLearned, [this] { apply(); });
  }
  void apply() {
    std::vector<StatsItem> changes;
    for (const auto& [id, share] : shares(battle().skills->GetLearnedSupplyIds())) {
      AddShareOfSupply(*CsvAssistant::GetSupplyCsv().GetRowByKey(id), share, changes);
    }
    more_.give(changes);
  }

 private:
  Boost more_{*this};
};

// Adds a share of the first supply in the list and, with Upgrade, of the last. While only one is
// learned, front and back are the same, so it gets both shares.
class Weapon_EnergyNecklace : public Charm {  // First-Seed Charm
  Shares shares(const std::vector<int>& learned) const override {
    if (learned.empty()) return {};
    Shares all = {{learned.front(), number("FirstValuePercent")}};
    if (has("Upgrade")) all.emplace_back(learned.back(), number("LastValuePercent"));
    return all;
  }
};

class Weapon_EternalTechnologyNecklace : public Charm {  // Almanac Charm
  void OnInit() override {
    Charm::OnInit();
    // Supplies learned before the charm came count at once, without waiting for the next one.
    apply();
  }
  Shares shares(const std::vector<int>& learned) const override {
    Shares all;
    for (const int id : learned) all.emplace_back(id, number("Percent"));
    return all;
  }
};

AT_START(registerWeapon<Weapon_EnergyNecklace>(20, "FirstValuePercent [Upgrade LastValuePercent]") &&
         registerWeapon<Weapon_EternalTechnologyNecklace>(32, "Percent"));

}  // namespace

}  // namespace game
