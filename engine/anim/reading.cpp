/*
 * Finds optional parts of a JSON object and reads event lists from them.
 */
#include "engine/anim/reading.h"

#include <nlohmann/json.hpp>

namespace engine {

using Json = nlohmann::ordered_json;

const Json& partOf(const Json& owner, const char* name) {
  // Static, since a reference to it is returned. Iterating over null yields nothing, so missing
  // events give an empty list.
  static const Json none;
  const auto found = owner.find(name);
  return found == owner.end() ? none : *found;
}

std::vector<AnimationEvent> readEvents(const Json& owner) {
  std::vector<AnimationEvent> events;
  for (const Json& one : partOf(owner, "events")) events.push_back({one.at(0), one.at(1)});
  std::ranges::stable_sort(events, {}, &AnimationEvent::at);
  return events;
}

}  // namespace engine
