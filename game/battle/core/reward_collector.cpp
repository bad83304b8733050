#include "game/battle/core/reward_collector.h"

#include "game/battle/core/battle.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/systems/item_components.h"
#include "game/tables/drop.h"

namespace game {

void BattleRewardCollector::AddGold(int amount, bool applyGoldRate, bool ordinary) {
  const float rate = applyGoldRate ? battle_.stats->PlayerGroup.GetStat(StatsGroup::GoldPlusRate) : 1;
  (ordinary ? Gold : TalentDropGold) += rate * float(amount);
  battle_.listener.Broadcast("InGame_Event_GoldChange");
}

void BattleRewardCollector::AddSpecialDrop(int itemId) {
  SpecialDropIds.push_back(itemId);
  const BattleItemRow* row = CsvAssistant::GetBattleItemCsv().GetRowByKey(itemId);
  if (!row) return;
  EquipDropCount += row->item_type == ItemType::Equipment;
  ScrollDropCount += row->item_type == ItemType::Scroll;
}

}  // namespace game
