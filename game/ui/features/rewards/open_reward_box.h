// What the panel in which a box opens is opened with.
#pragma once

#include <vector>

#include "game/data/item_data.h"

namespace game {

enum class OpenBoxKind { eSmallBox, eLargeBox };
struct OpenBoxData {  // what is in it he has already
  OpenBoxKind BoxKind = OpenBoxKind::eSmallBox;
  std::vector<DropItemData> Rewards;  // equipment only
};

}  // namespace game
