#include "game/battle/core/drop_generator.h"

#include "game/battle/core/battle.h"
#include "game/battle/core/drops.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/systems/components.h"
#include "game/tables/constants.h"

namespace game {

void BattleDropGenerator::OnInit() {
  if (!battle_.start.killDropPlan) return;
  const KillDropPlan& plan = *battle_.start.killDropPlan;
  shares_ = {{&plan.goldThresholds, &BattleRewardCollector::AddCoinDrop, Constant::drop_gold_dropid},
             {&plan.equipThresholds, &BattleRewardCollector::AddEquipDrop, 0},
             {&plan.meatThresholds, &BattleRewardCollector::AddMeatDrop, Constant::drop_meat_dropid},
             {&plan.scrollThresholds, &BattleRewardCollector::AddScrollDrop, Constant::drop_scroll_dropid}};
  battle_.KillEvents += Delegate<const std::vector<HitEventData>&>::to<&BattleDropGenerator::OnKills>(this);
}

// At most one drop of each kind per call, however many enemies die at once.
void BattleDropGenerator::OnKills(const std::vector<HitEventData>& kills) {
  kills_ += int(kills.size());
  for (Share& share : shares_) {
    if (share.next < share.thresholds->size() && kills_ >= (*share.thresholds)[share.next]) drop(share, kills.front());
  }
}

// A draw may give several pickups. Each counts towards the share, but a draw is never cut short.
void BattleDropGenerator::drop(Share& share, const HitEventData& first) {
  const size_t threshold = share.next++;
  if (share.dropped >= share.thresholds->size()) return;
  std::vector<int> items;
  if (share.group == 0) {
    items = {battle_.start.killDropPlan->equipItems[threshold]};
  } else {
    DrawDrop(share.group, items);
  }
  share.dropped += items.size();
  for (const int item : items) {
    battle_.factory->CreateItemEntity(first.Pos, item);
    (battle_.rewards.get()->*share.tell)(item);
  }
}

}  // namespace game
