// Values over time, as clip and skeleton files list them: [[0, 1], [0.2, 1.1], [0.3, 1]]. Each key has the time in
// seconds and one to four numbers, or a colour.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <vector>

#include "engine/base/curve.h"
#include "engine/base/maths.h"

namespace engine {

enum class Flow {  // between keys
  Smooth,          // never overshoots a key
  Linear,
  In,   // faster and faster
  Out,  // slower and slower
  Steps
};
Flow readFlow(const nlohmann::ordered_json& owner, Flow usual);  // its "flow"; `usual` if it has none

class Keys {
 public:
  Keys() = default;
  // round: the end continues into the start. least: how many numbers each key has at least; a key with a single number
  // means the same for all of them.
  Keys(const nlohmann::ordered_json& list, Flow flow, bool round, size_t least = 1);

  vec4 at(float time, vec4 rest) const;  // components without keys keep the values of `rest`

 private:
  std::vector<Curve> lines_;  // one for each number
};

}  // namespace engine
