// The satchel: everything that the player owns besides gear and currencies.
#pragma once

#include <vector>

#include "game/data/item_data.h"

namespace game::KnapsackManager {

std::vector<ItemData> SortedKnapsackItems();  // the most important first
int OptionalPropsItemsCount();                // gifts from which the player may choose one item

}  // namespace game::KnapsackManager
