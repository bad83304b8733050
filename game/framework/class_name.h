// The name of a class without its namespace: "UpdateManager". Used in logs and as object names.
#pragma once

#include <string>
#include <typeinfo>

namespace game {

std::string className(const std::type_info& type);

template <class T>
std::string className() {
  return className(typeid(T));
}

}  // namespace game
