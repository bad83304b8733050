// An item with a count: what the player wins or is offered.
#pragma once

namespace game {

struct DropItemData {
  int DropId = 0, DropCount = 0;
};

}  // namespace game
