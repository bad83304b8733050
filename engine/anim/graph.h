// The format of a clip file: the clips and states of one kind of object.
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
  std::vector<AnimationEvent> events;  // in order of time
  std::string skeleton;                // an animation that the skeleton here or below plays at the same time
};

struct Graph {
  struct Exit {
    int to;
    std::string when;        // the name of a trigger …
    std::optional<bool> is;  // … or of a switch with this value
  };
  struct State {
    std::string name;
    int clip = -1;  // −1: none
    float speed = 1;
    std::string speedFrom;  // the name of a number set by code; empty: use `speed`
    int next = -1;          // follows when the clip ends
    std::vector<Exit> exits;
  };
  struct Layer {
    std::string name;
    int first = -1;
    std::vector<State> states;
    std::vector<Exit> any;  // from any state
  };
  std::vector<Clip> clips;
  std::vector<Layer> layers;
};

}  // namespace engine
