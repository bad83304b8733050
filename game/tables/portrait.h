// Portraits and frames that the player can choose, in display order.
#pragma once

#include "game/tables/table.h"

namespace game {

struct PortraitRow {
  int ID;
  int Type;  // 0 frame, 1 face

  static constexpr auto columns = table("Portrait", FIELDS(PortraitRow, ID, Type));
};
class PortraitCsv : public Table<PortraitRow> {};

namespace CsvAssistant {
const PortraitCsv& GetPortraitCsv();
}

}  // namespace game
