// The satchel: all that the player owns besides gear and currencies.
#pragma once

#include <vector>

#include "game/data/item_data.h"

namespace game::KnapsackManager {

std::vector<ItemData> SortedKnapsackItems();  // the most important first
int OptionalPropsItemsCount();                // gifts among them of which he may choose one

}  // namespace game::KnapsackManager
