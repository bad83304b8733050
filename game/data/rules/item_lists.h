// Items out of the cells of tables.
#pragma once

#include <optional>
#include <string_view>

#include "game/data/item_data.h"

namespace game::GameUtils::Item {

std::optional<DropItemData> ToDropItemData(const std::vector<int>& pair);  // an id and a count; else none
std::vector<DropItemData> ToDropItemDataList(const std::vector<std::vector<int>>& groups);  // without those
std::vector<DropItemData> ToCombineList(const std::vector<DropItemData>& items);  // those with one id become one entry

// Nothing needs these yet.
std::optional<DropItemData> ToDropItemData(std::string_view value);  // "type,id,count"; else none
std::string ToString(const DropItemData& item);                      // that text

}  // namespace game::GameUtils::Item
