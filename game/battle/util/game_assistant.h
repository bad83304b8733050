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

// The colour between two others at that time, never beyond either.
inline Colour GetLerpColor(Colour startCol, Colour targetCol, float currentTime, float totalTime) {
  const float t = currentTime < totalTime ? VekMath::Clamp01(currentTime / totalTime) : 1;
  const auto mixed = [t](float from, float to) { return from + (to - from) * t; };
  return {mixed(startCol.r, targetCol.r), mixed(startCol.g, targetCol.g), mixed(startCol.b, targetCol.b),
          mixed(startCol.a, targetCol.a)};
}

}  // namespace game::GameAssistant
