/*
 * Turns lists of keys from JSON into one curve for each number, with slopes at the keys that give
 * the chosen flow. The constructor first reads all keys to learn how many numbers they need, then
 * spreads them over the curves and bends each. Malformed lists throw.
 */
#include "engine/anim/keys.h"

#include <algorithm>
#include <array>
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace engine {

namespace {

using Json = nlohmann::ordered_json;
using Key = Curve::Key;

void readKey(const Json& from, float& time, std::vector<float>& numbers) {
  time = from.at(0).get<float>();
  for (size_t i = 1; i < from.size(); ++i) {
    const Json& one = from[i];
    // A colour replaces whatever numbers came before it and gives four.
    if (one.is_string()) {
      const auto colour = parseColour(one.get_ref<const std::string&>());
      if (!colour) throw std::runtime_error(one.dump() + " is no colour");
      numbers = {colour->r, colour->g, colour->b, colour->a};
    } else {
      numbers.push_back(one.is_boolean() ? float(one.get<bool>()) : one.get<float>());
    }
  }
  if (numbers.empty() || numbers.size() > 4) throw std::runtime_error("a key has one to four numbers: " + from.dump());
}

// Two keys may share a time to make a jump; 0 avoids dividing by zero there.
float slope(const Key& a, const Key& b) { return b.time > a.time ? (b.value - a.value) / (b.time - a.time) : 0; }

// A slope between two neighbours that never overshoots their values: 0 at peaks and valleys.
float gentle(float before, float after) { return before * after <= 0 ? 0 : 2 * before * after / (before + after); }

// Needs at least one key, or `last` wraps around.
void bend(std::vector<Key>& keys, Flow flow, bool round) {
  const size_t last = keys.size() - 1;
  if (flow == Flow::Smooth) {
    for (size_t i = 1; i < last; ++i)
      keys[i].in = keys[i].out = gentle(slope(keys[i - 1], keys[i]), slope(keys[i], keys[i + 1]));
    // In a loop the last key and the first are one point, so the slope across the seam comes from
    // the last and the first stretch.
    if (round && last > 0)
      keys[0].out = keys[last].in = gentle(slope(keys[last - 1], keys[last]), slope(keys[0], keys[1]));
    return;
  }
  for (size_t i = 0; i < last; ++i) {
    // From 0 to 1 in half a second, `even` is 2: Out leaves with 4 and arrives with 0, In the
    // reverse.
    const float even = slope(keys[i], keys[i + 1]);
    keys[i].out = flow == Flow::Linear ? even : flow == Flow::Out ? 2 * even : 0;
    keys[i + 1].in = flow == Flow::Linear ? even : flow == Flow::In ? 2 * even : 0;
  }
  if (flow == Flow::Steps) {
    // Repeats the previous value just before each change: (0, 5), (1, 8) becomes (0, 5), (1, 5),
    // (1, 8). Going backwards keeps the indices still to come valid.
    for (size_t i = last; i > 0; --i) keys.insert(keys.begin() + ptrdiff_t(i), {keys[i].time, keys[i - 1].value});
  }
}

}  // namespace

Flow readFlow(const Json& owner, Flow usual) {
  const auto found = owner.find("flow");
  if (found == owner.end()) return usual;
  // The order must be that of Flow, as the index is cast to it.
  constexpr std::array names{"smooth", "linear", "in", "out", "steps"};
  const auto name = std::ranges::find(names, found->get<std::string>());
  if (name == names.end()) throw std::runtime_error("there is no flow " + found->dump());
  return Flow(name - names.begin());
}

Keys::Keys(const Json& list, Flow flow, bool round, size_t least) {
  std::vector<std::pair<float, std::vector<float>>> keys;
  for (const Json& one : list) {
    auto& [time, numbers] = keys.emplace_back();
    readKey(one, time, numbers);
    if (keys.size() > 1 && time < keys[keys.size() - 2].first) throw std::runtime_error("back in time: " + list.dump());
    // The longest key sets the count for all. With [0, 0] and [0.3, 1, 2] it is 2, and the first
    // key becomes (0, 0); keys of two and three numbers don't fit together.
    least = std::max(least, numbers.size());
  }
  if (keys.empty()) throw std::runtime_error("a track without keys");
  lines_.resize(least);
  for (auto& [time, numbers] : keys) {
    if (numbers.size() == 1) numbers.resize(least, float(numbers[0]));
    if (numbers.size() != least) throw std::runtime_error("keys of different length: " + list.dump());
    for (size_t i = 0; i < least; ++i) lines_[i].keys.push_back({time, numbers[i]});
  }
  for (Curve& line : lines_) bend(line.keys, flow, round);
}

vec4 Keys::at(float time, vec4 rest) const {
  // Numbers without a curve keep their value from `rest`, so empty Keys return it whole.
  for (size_t i = 0; i < lines_.size(); ++i) rest[int(i)] = lines_[i].at(time);
  return rest;
}

}  // namespace engine
