// An item with a count: what the player owns, wins or is offered.
#pragma once

#include <cstdint>
#include <tuple>

#include "game/storage/record.h"

namespace game {

struct ItemData {
  int ItemId = 0, Count = 0;  // a row of the Item table
  uint64_t RowId = 0;         // the server's id for a stack that the player owns

  static constexpr auto members = std::tuple(FIELDS(ItemData, RowId, ItemId, Count));
};

struct DropItemData {
  int DropId = 0, DropCount = 0;

  int DropType() const;  // of its Item row

  static constexpr auto members =
      std::tuple(FIELDS(DropItemData, DropId, DropCount, DropType), Named{"PropType", &DropItemData::DropType});
};

}  // namespace game
