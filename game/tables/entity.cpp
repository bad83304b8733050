#include "game/tables/entity.h"

namespace game {

bool EntityCsv::ContainBoss(int id) const {
  const EntityRow* row = GetRowByKey(id);
  return row && row->Type == 3;
}

}  // namespace game
