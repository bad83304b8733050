// Values by time, as clip and skeleton files list them: [[0, 1], [0.2, 1.1], [0.3, 1]] is a second count and one to
// four numbers, or a colour, for each key.
#pragma once

#include <nlohmann/json_fwd.hpp>
#include <vector>

#include "engine/base/curve.h"
#include "engine/base/maths.h"

namespace engine {

enum class Flow {  // from key to key
  Smooth,          // through all of them, never beyond
  Linear,
  In,   // faster and faster
  Out,  // slower and slower
  Steps
};
Flow readFlow(const nlohmann::ordered_json& owner, Flow usual);  // its "flow", by name

class Keys {
 public:
  Keys() = default;
  // round: the end runs on into the start. A key with a single number means that for all, of which there are at least
  // so many.
  Keys(const nlohmann::ordered_json& list, Flow flow, bool round, size_t least = 1);

  vec4 at(float time, vec4 rest) const;  // where keys have fewer numbers, the rest stays

 private:
  std::vector<Curve> lines_;  // one for each number
};

}  // namespace engine
