// Registries that fill themselves: all concrete classes derived from a base, ordered by a number that each class sets.
//
//   AT_START(ClassHelper::registerClass<BasicCsv, WeaponCsv>(12));      // in weapon_csv.cpp
//   for (auto& table : ClassHelper::CreateAllDerivedClass<BasicCsv>()) …         // one new instance of each
//   if (const auto* known = ClassHelper::Find<WeaponBase>(row.weapon_class_id)) weapon = known->create();
#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/base/at_start.h"

namespace game::ClassHelper {

template <class Base>
struct Known {
  int order;
  std::unique_ptr<Base> (*create)();
  const char* needs;  // conditions for the rows that use it, as the base explains; the content check tests them
};

template <class Base>
std::vector<Known<Base>>& GetAllDerivedTypes() {
  static std::vector<Known<Base>> known;
  return known;
}

template <class Base, class T>
bool registerClass(int order, const char* needs = "") {
  auto& known = GetAllDerivedTypes<Base>();
  const auto after = std::find_if(known.begin(), known.end(), [=](const auto& other) { return other.order > order; });
  known.insert(after, {order, []() -> std::unique_ptr<Base> { return std::make_unique<T>(); }, needs});
  return true;
}

template <class Base>
const Known<Base>* Find(int order) {  // null if no class has this number
  const auto& known = GetAllDerivedTypes<Base>();
  const auto found = std::ranges::find(known, order, &Known<Base>::order);
  return found == known.end() ? nullptr : &*found;
}

template <class Base>
std::vector<std::unique_ptr<Base>> CreateAllDerivedClass() {
  std::vector<std::unique_ptr<Base>> all;
  for (const auto& known : GetAllDerivedTypes<Base>()) all.push_back(known.create());
  return all;
}

}  // namespace game::ClassHelper
