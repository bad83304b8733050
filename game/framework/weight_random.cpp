#include "game/framework/weight_random.h"

#include <stdexcept>

namespace game {

void failToDraw(const std::string& kind) {
  throw std::logic_error("WeightRandom" + kind + ".GetRandom Weight Random Error!!!");
}

int WeightRandomCount::GetRandom() {
  const bool others = std::any_of(list.begin(), list.end(), [&](const WeightRandomDataBase& entry) {
    return entry.weight > 0 && last < list.size() && &entry != &list[last];
  });
  while (true) {
    const size_t at = entryAt(list, chance().pick(0, allweight));
    if (at == list.size()) failToDraw();
    if (at != last || run_ < maxcontinuecount || !others) return take(at);
  }
}

int WeightRandomCount::GetNext() {
  while (next < list.size() && list[next].weight == 0) ++next;
  return next < list.size() ? take(next++) : GetRandom();
}

int WeightRandomCount::take(size_t at) {
  run_ = at == last ? run_ + 1 : 1;
  last = at;
  return list[at].id;
}

}  // namespace game
