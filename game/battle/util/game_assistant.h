// Small help for battle code: lists in random order, bags to draw from, fading colours.
#pragma once

#include <vector>

#include "engine/base/random.h"
#include "game/framework/vek_math.h"
#include "game/framework/weight_random.h"

namespace game::GameAssistant {

template <class T>
RandomWeight<T> ToRandomWeight(const std::vector<T>& list) {  // all equally likely
  RandomWeight<T> bag(0);
  for (const T& value : list) bag.Add(100, value);
  return bag;
}

inline RandomWeight<int> GetRandomWeightInt(int count) {  // 0 to below count
  RandomWeight<int> bag(0);
  for (int i = 0; i < count; ++i) bag.Add(100, i);
  return bag;
}

template <class T>
std::vector<T> RandomListOrder(std::vector<T> list) {
  for (size_t i = list.size(); i > 1; --i) std::swap(list[i - 1], list[size_t(chance().pick(0, int(i)))]);
  return list;
}

template <class T>
const T& RandomOf(const std::vector<T>& list) {  // all equally likely; there must be at least one
  return list[size_t(chance().pick(0, int(list.size())))];
}

}  // namespace game::GameAssistant
