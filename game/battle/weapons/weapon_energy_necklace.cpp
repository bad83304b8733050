// A charm that lets the hero's first supply do more, and with its upgrade the last one too.
#include "game/battle/core/battle.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/weapons/supplies.h"
#include "game/battle/weapons/weapon_base.h"
#include "game/tables/drop.h"
#include "game/tables/weapon.h"

namespace game {

namespace {

class Weapon_EnergyNecklace : public WeaponBase {
 protected:
  void OnInit() override {
    // Subscribed directly and not through hear(), so DeInit doesn't end it by itself; OnDeInit has
    // to take away the same delegate.
    battle().skills->SupplyLearned += Delegate<>::to<&Weapon_EnergyNecklace::OnSupplyLearned>(this);
  }
  void OnDeInit() override {
    battle().skills->SupplyLearned -= Delegate<>::to<&Weapon_EnergyNecklace::OnSupplyLearned>(this);
    RemoveModifiers(*battle().stats, modifiers_);
    // The removed modifiers keep counting until the stats are refreshed.
    battle().stats->RefreshPlayerStats();
  }
  void Fire(int) override {}

 private:
  void OnSupplyLearned() {
    // Builds the bonus anew for each supply learned, since the last one changes each time. Without
    // this removal the shares would pile up.
    RemoveModifiers(*battle().stats, modifiers_);
    const std::vector<int> supplies = battle().skills->GetLearnedSupplyIds();
    add(supplies.front(), "FirstValuePercent");
    // While only one supply is known it is both first and last, so with the upgrade it gets both
    // shares.
    if (config().Params.has("Upgrade")) add(supplies.back(), "LastValuePercent");
    battle().stats->RefreshPlayerStats();
  }
  void add(int supplyId, const char* share) {
    const SupplyRow& row = *CsvAssistant::GetSupplyCsv().GetRowByKey(supplyId);
    AddScaledSupply(*battle().stats, row, float(config().Params.number(share)), modifiers_);
  }

  std::vector<int> modifiers_;
};

const bool known = ClassHelper::registerClass<WeaponBase, Weapon_EnergyNecklace>(20);

}  // namespace

}  // namespace game
