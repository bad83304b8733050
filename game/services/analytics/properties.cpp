/*
 * Converts lists of items into the properties that events share. The Item table decides where an
 * item goes: currencies and keys become numbers of their own, the rest goes into a list for its
 * type, and items without a row are skipped.
 */
#include "game/services/analytics/properties.h"

#include "game/data/rules/items.h"
#include "game/tables/item.h"

namespace game {

namespace {

// The order here is the order in the log, because the JSON keeps insertion order.
constexpr struct {
  int item;
  const char* name;
} numbers[] = {{2, "coin_num"},      {1, "diamond_num"},   {3, "dna_num"},  {5, "exp_num"},
               {6, "small_key_num"}, {7, "large_key_num"}, {4, "power_num"}};

const ItemRow* rowOf(const DropItemData& item) { return CsvAssistant::GetItemCsv().GetRowByKey(item.DropId); }

const char* listFor(const ItemRow& row) {
  if (row.type == int(ItemType::eEquip)) return "equipment_num";
  return row.type == int(ItemType::eItem) && row.type2 == int(ItemType2::eScroll) ? "scrolls_num" : "item_num";
}

}  // namespace

Json listOf(std::span<const DropItemData> items) {
  Json list = Json::array();
  for (const DropItemData& item : items) list.push_back({{"id", item.DropId}, {"count", item.DropCount}});
  return list;
}

Properties byKind(const Items& items) {
  Properties all;
  // Every currency and key starts at 0, so these names are present even if nothing was gained.
  // Lists appear only once they have an item.
  for (const auto& [item, name] : numbers) all.json[name] = 0;
  for (const DropItemData& item : items) {
    const ItemRow* row = rowOf(item);
    if (!row) continue;
    const auto number = std::ranges::find(numbers, item.DropId, [](const auto& each) { return each.item; });
    if (number != std::end(numbers)) {
      all.json[number->name] = item.DropCount;
    } else {
      // push_back turns the missing value into an array at the first item of that kind.
      all.json[listFor(*row)].push_back(listOf({&item, 1})[0]);
    }
  }
  return all;
}

// Uses the same table as byKind, so items that it would skip don't count as a gain.
bool isAnything(const Items& items) {
  return std::ranges::any_of(items, [](const DropItemData& item) { return rowOf(item) && item.DropCount > 0; });
}

}  // namespace game
