/*
 * Turns a death into pickups on the ground. The ids of drawn items gather in one vector: a boss's
 * extra draws go first and are reported to the reward collector, the ordinary groups follow, and
 * SpawnDropItems places the lot. DrawDrop's result says whether it appended anything, and
 * dropByTimes counts that against the mission's limits.
 */
#include "game/battle/core/drops.h"

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/framework/glog.h"
#include "game/framework/weight_random.h"
#include "game/tables/drop.h"
#include "game/tables/entity.h"
#include "game/tables/gift.h"
#include "game/tables/item.h"
#include "game/tables/mission.h"

namespace game {

// An entry holds the item, its weight and the count; item 0 is nothing.
bool DrawDrop(int group, std::vector<int>& items) {
  const DropRow* row = CsvAssistant::GetDropCsv().GetRowByKey(group);
  WeightRandom<> picker;
  for (int i = 0; row && i < int(row->DropId.size()); ++i) {
    // Short entries are left out, but i remains the index in DropId, so the picked number can
    // index the row directly.
    if (row->DropId[size_t(i)].size() >= 3) picker.Add(i, row->DropId[size_t(i)][1]);
  }
  // Also catches a missing row, which adds nothing to the picker; below this point row is not
  // null.
  if (picker.IfEmpty()) {
    GLog::LogErrorOnce("Drop group {0} has nothing to draw.", group);
    return false;
  }
  const std::vector<int>& drawn = row->DropId[size_t(picker.GetRandom())];
  if (drawn[0] == 0) return false;
  const ItemRow* item = CsvAssistant::GetItemCsv().GetRowByKey(drawn[0]);
  const RandomGiftRow* gift =
      item && item->useable == 1 ? CsvAssistant::GetRandomGiftCsv().GetRowByKey(drawn[0]) : nullptr;
  bool dropped = false;
  // An entry {7, 30, 2} has weight 30 and yields item 7 twice. For a gift, the count repeats the
  // draw from its reward group, and each draw may turn out differently.
  for (int count = drawn[2]; count > 0; --count) {
    if (gift) {
      dropped |= DrawDrop(gift->reward, items);
    } else {
      items.push_back(drawn[0]);
      dropped = true;
    }
  }
  return dropped;
}

// The fraction of `times` is the chance of one more pass over the groups.
static void dropByTimes(const std::vector<int>& groups, float times, int limit, std::vector<int>& items) {
  if (groups.empty() || limit <= 0) return;
  const auto whole = int(times);
  // With times 2.25 there are two passes, and a third if the random number is below 0.25.
  const int passes = whole + (chance().range(0, 1) < times - float(whole));
  for (int pass = 0; pass < passes; ++pass) {
    for (const int group : groups) {
      if (limit == 0) return;
      // A successful draw takes 1 off the limit, however many items it appended; a draw of nothing
      // takes 0.
      limit -= DrawDrop(group, items);
    }
  }
}

void AddSpecialDrops(const EntityRow& fallen, const MissionRow& mission, int equipsDropped, int scrollsDropped,
                     std::vector<int>& items) {
  dropByTimes(fallen.Special_Drop_id_equip, mission.DropTimesEquip, mission.EquipLimit - equipsDropped, items);
  dropByTimes(fallen.Special_Drop_id_scroll, mission.DropTimesScroll, mission.ScrollLimit - scrollsDropped, items);
}

void DropOnEnemyDeath(Battle& battle, int entityId, vec2 position, bool isBoss) {
  const EntityRow* row = CsvAssistant::GetEntityCsv().GetRowByKey(entityId);
  if (!row) return;
  std::vector<int> items;
  if (isBoss && battle.start.mode == GameMode::MainMission) {
    BattleRewardCollector& rewards = *battle.rewards;
    AddSpecialDrops(*row, battle.mission, rewards.EquipDropCount, rewards.ScrollDropCount, items);
    // Has to come before the ordinary draws below, which share the vector and would otherwise be
    // reported as special drops too.
    for (const int item : items) rewards.AddSpecialDrop(item);
  }
  if (!battle.waves->IsLastWave || battle.start.mode == GameMode::Daily) {
    for (const int group : row->drop_id) DrawDrop(group, items);
  }
  SpawnDropItems(battle, items, position);
}

void SpawnDropItems(Battle& battle, const std::vector<int>& items, vec2 position) {
  if (items.size() == 1) return battle.factory->CreateItemEntity(position, items[0]);
  for (size_t i = 0; i < items.size(); ++i) {
    const vec2 target = i == 0 ? position : position + chance().inDisc() * 3.f;
    const BattleItemRow* row = CsvAssistant::GetBattleItemCsv().GetRowByKey(items[i]);
    if (!row) {
      GLog::LogErrorOnce("Create item failed, item id - {0}.", items[i]);
      return;
    }
    battle.factory->QueueItemFlight(position, target, *row);
  }
}

}  // namespace game
