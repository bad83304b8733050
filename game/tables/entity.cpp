/*
 * Recognizes bosses by id and turns a row's FxOffset into a position and scale.
 */
#include "game/tables/entity.h"

namespace game {

bool EntityCsv::ContainBoss(int id) const {
  const EntityRow* row = GetRowByKey(id);
  return row && row->kind() == EntityKind::Boss;
}

FxPlace CsvAssistant::GetFxOffsetPosAndScale(const EntityRow& row) {
  // With fewer than three numbers, the position is 0 and the scale 1.
  if (row.FxOffset.size() < 3) return {};
  return {{row.FxOffset[0], 0, row.FxOffset[1]}, vec3(row.FxOffset[2])};
}

}  // namespace game
