/*
 * Turns the compiler's type name into a readable one and cuts off the namespaces in front.
 */
#include "game/framework/class_name.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace game {

std::string className(const std::type_info& type) {
  int status = 0;
  // The demangled text is allocated with malloc, hence free as the deleter.
  const std::unique_ptr<char, decltype(&std::free)> plain(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                          &std::free);
  const std::string full = plain ? plain.get() : type.name();
  // In "game::Pool<game::Item>" the search runs backwards from the "<", so the result is
  // "Pool<game::Item>".
  const size_t colon = full.rfind("::", full.find('<'));  // skips those inside template arguments
  return colon == std::string::npos ? full : full.substr(colon + 2);
}

}  // namespace game
