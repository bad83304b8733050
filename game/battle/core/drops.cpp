#include "game/battle/core/drops.h"

#include "engine/base/random.h"
#include "game/battle/core/battle.h"
#include "game/battle/entities/entity_factory.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/framework/glog.h"
#include "game/tables/drop.h"
#include "game/tables/entity.h"

namespace game {

// An entry is the item, its weight and how many; item 0 is nothing.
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
    if (entry[0] != 0) items.insert(items.end(), size_t(entry[2]), entry[0]);
    return;
  }
}

void DropOnEnemyDeath(Battle& battle, int entityId, vec2 position) {
  const EntityRow* row = CsvAssistant::GetEntityCsv().GetRowByKey(entityId);
  const bool dropsToTheLast = battle.start.mode == GameMode::Daily;
  if (!row || (battle.waves->IsLastWave && !dropsToTheLast)) return;
  std::vector<int> items;
  for (const int group : row->drop_id) DrawDrop(group, items);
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
