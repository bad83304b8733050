// What a class is called in the code, without its namespace: "UpdateManager". Logs and object names show it.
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
