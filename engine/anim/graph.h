// The format of a clip file: the clips and states of one kind of object.
//
//   { "clips": {
//       "Pop": { "length": 0.3, "events": [[0.3, "ShowEnd"]],
//                "tracks": [ { "path": "Body", "value": "scale",
//                              "keys": [[0, 0], [0.2, 1.1], [0.3, 1]] } ] } },
//     "layers": {
//       "Base Layer": { "first": "Idle", "states": {
//           "Show": { "clip": "Pop", "next": "Idle" },
//           "Idle": {} } } } }
//
// A file may also hold a single clip, without a name, for Clips::replace().
#pragma once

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
};

struct Graph {
  struct State {
    std::string name;
    int clip = -1;  // −1: none
    int next = -1;  // follows when the clip ends
  };
  struct Layer {
    std::string name;
    int first = -1;
    std::vector<State> states;
  };
  std::vector<Clip> clips;
  std::vector<Layer> layers;
};

}  // namespace engine
