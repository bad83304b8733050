// Shared by clip files and skeleton files.
#pragma once

#include <algorithm>
#include <nlohmann/json_fwd.hpp>
#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

struct AnimationEvent {
  float at;  // seconds
  std::string name;
};
std::vector<AnimationEvent> readEvents(const nlohmann::ordered_json& owner);  // [[0.3, "End"]], in order of time

const nlohmann::ordered_json& partOf(const nlohmann::ordered_json& owner, const char* name);  // empty if there is none

template <class T>
size_t indexOf(const std::vector<T>& all, const std::string& name) {
  const auto found = std::ranges::find(all, name, &T::name);
  if (found == all.end()) throw std::runtime_error("there is no \"" + name + "\"");
  return size_t(found - all.begin());
}

}  // namespace engine
