// The data for the panel in which boxes open.
#pragma once

#include <vector>

#include "game/data/item_data.h"

namespace game {

enum class OpenBoxKind { eSmallBox, eLargeBox };
struct OpenBoxData {  // the player has already received the content
  OpenBoxKind BoxKind = OpenBoxKind::eSmallBox;
  std::vector<DropItemData> Rewards;  // only equipment
};

}  // namespace game
