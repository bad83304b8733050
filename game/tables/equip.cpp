/*
 * Collects the quality texts of an equipment family by trying successive ids until one is missing.
 */
#include "game/tables/equip.h"

namespace game {

std::map<int, int> EquipCfgCsv::GetAllQualityList(int id) const {
  std::map<int, int> texts;
  // Id 10203 gives 10200, so the loop tries 10201, 10202 and so on.
  const int family = id - id % 100;
  for (int step = 1; const EquipCfgRow* row = GetRowByKey(family + step); ++step) {
    if (row->QualityId != 0) texts[step] = row->QualityId;
  }
  return texts;
}

}  // namespace game
