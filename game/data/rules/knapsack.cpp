/*
 * Builds the satchel's list from the owned items and the Item table. The list is made anew on each
 * call from copies, so it doesn't follow later changes of the counts.
 */
#include "game/data/rules/knapsack.h"

#include <algorithm>

#include "game/data/rules/items.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/tables/item.h"

namespace game::KnapsackManager {

static const ItemRow* rowOf(const ItemData& item) { return CsvAssistant::GetItemCsv().GetRowByKey(item.ItemId); }

std::vector<ItemData> SortedKnapsackItems() {
  std::vector<ItemData> items;
  for (const ItemData& item : VekGame::User()->ItemInfo.Items) {
    const ItemRow* row = rowOf(item);
    // Entries with a count of 0 can remain among the owned items, so they are left out here.
    if (!row || !row->show_package || item.Count <= 0) continue;
    if (ItemType(row->type) != ItemType::eCurrency && ItemType(row->type) != ItemType::eEquip) items.push_back(item);
  }
  // The lowest ProriteLevel comes first, and equals keep their order. The row needs no null check,
  // because items without one were dropped above; the same holds for the count below.
  std::ranges::stable_sort(items, {}, [](const ItemData& item) { return rowOf(item)->ProriteLevel; });
  return items;
}

int OptionalPropsItemsCount() {
  return int(std::ranges::count(SortedKnapsackItems(), ItemType::ePackChoose,
                                [](const ItemData& item) { return ItemType(rowOf(item)->type); }));
}

}  // namespace game::KnapsackManager
