/*
 * Draws weighted ids and repeats a draw that would exceed the allowed run of one entry.
 */
#include "game/framework/weight_random.h"

#include <stdexcept>

namespace game {

void failToDraw(const std::string& kind) {
  throw std::logic_error("WeightRandom" + kind + ".GetRandom Weight Random Error!!!");
}

int WeightRandomCount::GetRandom() {
  // Without another entry of positive weight the loop below could never end, so the limit is then
  // ignored.
  const bool others = std::any_of(list_.begin(), list_.end(), [&](const WeightRandomDataBase& entry) {
    return entry.weight > 0 && last_ < list_.size() && &entry != &list_[last_];
  });
  while (true) {
    const size_t at = entryAt(list_, chance().pick(0, totalWeight_));
    if (at == list_.size()) failToDraw();
    if (at == last_ && run_ >= maxContinueCount_ && others) continue;
    run_ = at == last_ ? run_ + 1 : 1;
    last_ = at;
    return list_[at].id;
  }
}

}  // namespace game
