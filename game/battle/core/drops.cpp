#include "game/battle/core/drops.h"

#include <algorithm>

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/framework/glog.h"
#include "game/tables/drop.h"
#include "game/tables/entity.h"
#include "game/tables/gift.h"
#include "game/tables/mission.h"

namespace game {

// An entry is the item, its weight and how many; item 0 is nothing. A random gift is opened at once.
void DrawDrop(int group, std::vector<int>& items) {
  const IntGroups* entries = CsvAssistant::GetDropCsv().GetDrops("DropId", group);
  int all = 0;
  if (entries) {
    for (const std::vector<int>& entry : *entries) all += entry[1];
  }
  if (all <= 0) {
    GLog::LogError("Drop group {0} has nothing to draw.", group);
    return;
  }
  int drawn = chance().pick(0, all);
  for (const std::vector<int>& entry : *entries) {
    if ((drawn -= entry[1]) >= 0) continue;
    if (entry[0] == 0) return;
    const RandomGiftRow* gift = CsvAssistant::GetRandomGiftCsv().GetRowByKey(entry[0]);
    for (int count = entry[2]; count > 0; --count) {
      if (gift) {
        DrawDrop(gift->reward, items);
      } else {
        items.push_back(entry[0]);
      }
    }
    return;
  }
}

// So many draws from each group; the fraction is the chance of one more. No more items than the limit.
static void drawByTimes(const std::vector<int>& groups, float times, int limit, std::vector<int>& items) {
  const int whole = int(times), passes = whole + (chance().range(0, 1) < times - float(whole));
  const size_t most = items.size() + size_t(std::max(limit, 0));
  for (int pass = 0; pass < passes; ++pass) {
    for (const int group : groups) {
      if (items.size() < most) DrawDrop(group, items);
    }
  }
}

// Gear and patterns fall in chapters alone, each only so often in a battle.
static void addSpecialDrops(Battle& battle, const EntityRow& boss, std::vector<int>& items) {
  if (battle.start.mode != GameMode::MainMission) return;
  const MissionRow& mission = battle.mission;
  BattleRewardCollector& rewards = *battle.rewards;
  drawByTimes(boss.Special_Drop_id_equip, mission.DropTimesEquip, mission.EquipLimit - rewards.EquipDropCount, items);
  drawByTimes(boss.Special_Drop_id_scroll, mission.DropTimesScroll, mission.ScrollLimit - rewards.ScrollDropCount,
              items);
  for (const int item : items) rewards.AddSpecialDrop(item);
}

void DropOnEnemyDeath(Battle& battle, int entityId, vec2 position, bool isBoss) {
  const EntityRow* row = CsvAssistant::GetEntityCsv().GetRowByKey(entityId);
  if (!row) return;
  std::vector<int> items;
  if (isBoss) addSpecialDrops(battle, *row, items);
  const bool dropsToTheLast = battle.start.mode == GameMode::Daily;
  if (!battle.waves->IsLastWave || dropsToTheLast) {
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
      GLog::LogError("Create item failed, item id - {0}.", items[i]);
      return;
    }
    battle.factory->QueueItemFlight(position, target, *row);
  }
}

}  // namespace game
