// What a clip file holds: the clips and states of one kind of object.
//
//   { "clips": {
//       "Pop": { "length": 0.3, "events": [[0.3, "ShowEnd"]],
//                "tracks": [ { "path": "Body", "value": "scale",
//                              "keys": [[0, 0], [0.2, 1.1], [0.3, 1]] } ] } },
//     "layers": {
//       "Base Layer": { "first": "Idle", "states": {
//           "Show": { "clip": "Pop", "next": "Idle" },
//           "Idle": { "exits": [ { "to": "Show", "when": "Jump" } ] } } } } }
//
// A file may also hold a single clip, without a name, for Clips::replace().
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/anim/keys.h"
#include "engine/anim/reading.h"
#include "engine/base/assets.h"

namespace engine {

struct Clip {
  struct Track {
    std::string path, value;  // below the object that plays it; see dial.h
    Keys keys;
  };
  std::string name;
  float length = 0;
  bool loop = false;
  std::vector<Track> tracks;
  std::vector<AnimationEvent> events;  // by time
  std::string skeleton;                // an animation that the skeleton here or below plays along with it
};

struct Graph {
  struct Exit {
    int to;
    std::string when;        // a trigger …
    std::optional<bool> is;  // … or a switch that stands like this
  };
  struct State {
    std::string name;
    int clip = -1;  // none
    float speed = 1;
    std::string speedFrom;  // a number that is set from outside; empty: `speed`
    int next = -1;          // when the clip ends
    std::vector<Exit> exits;
  };
  struct Layer {
    std::string name;
    int first = -1;
    std::vector<State> states;
    std::vector<Exit> any;  // from whatever state
  };
  std::vector<Clip> clips;
  std::vector<Layer> layers;
};

}  // namespace engine
