// Reads items from the cells of tables.
#pragma once

#include <optional>
#include <string_view>

#include "game/data/item_data.h"

namespace game::GameUtils::Item {

std::optional<DropItemData> ToDropItemData(const std::vector<int>& pair);  // from an id and a count; otherwise none
std::vector<DropItemData> ToDropItemDataList(const std::vector<std::vector<int>>& groups);  // skips invalid groups
std::vector<DropItemData> RewardsOf(int id);  // of that row of the Reward table; nothing if it doesn't exist
std::vector<DropItemData> ToCombineList(const std::vector<DropItemData>& items);  // adds up items with the same id

// Unused:
std::optional<DropItemData> ToDropItemData(std::string_view value);  // from "type,id,count"; otherwise none
std::string ToString(const DropItemData& item);                      // the reverse

}  // namespace game::GameUtils::Item
