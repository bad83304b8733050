/*
 * Turns the texts of curve rows into keyframes once the table has loaded, for lookup by id.
 */
#include "game/tables/stats.h"

namespace game {

void CurveCsv::loaded() {
  curves_.clear();
  for (const CurveRow& row : GetTable()) {
    Curve& curve = curves_[row.id];
    for (const std::string& text : row.Values) {
      float numbers[4] = {};
      const auto parts = split(text, ',');
      // Missing parts stay 0 and parts after the fourth are ignored: "0,1" becomes 0, 1, 0, 0.
      for (size_t i = 0; i < std::min(parts.size(), std::size(numbers)); ++i) {
        readCell(Cell::Float, parts[i], &numbers[i]);
      }
      curve.keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
    }
  }
}

const Curve* CurveCsv::GetCurve(int id) const {
  const auto found = curves_.find(id);
  return found == curves_.end() ? nullptr : &found->second;
}

}  // namespace game
