/*
 * Picks an entry by subtracting weights from a random place until the result is negative: with
 * weights 3 and 5, place 4 gives the second.
 */
#include "server/drops.h"

#include "game/tables/drop.h"

namespace server {

Count draw(Random& dice, int group) {
  const DropRow* row = CsvAssistant::GetDropCsv().GetRowByKey(group);
  if (!row) return {};
  int weights = 0;
  for (const auto& entry : row->DropId) weights += entry[1];
  int place = dice.pick(0, weights);
  for (const auto& entry : row->DropId) {
    if ((place -= entry[1]) < 0) return {entry[0], entry[0] == 0 ? 0 : entry[2]};
  }
  return {};
}

}  // namespace server
