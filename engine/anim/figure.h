// What a skeleton file holds: figures, with their parts and how they move. "Game/Hero/Avatar" is the figure "Avatar" of
// the file content/skeleton/Game/Hero.json:
//
//   { "Avatar": {
//       "pixels": 3.75, "behind": ["_back"],
//       "bones": [ { "name": "coat", "at": [0, 14] }, { "name": "head", "parent": "coat", "at": [1, 54] },
//                  { "name": "Hand", "parent": "coat", "at": [30, 40], "object": true } ],
//       "slots": [ "coat", "head" ],
//       "mix": { "all": 0.1, "Walk > Jump": 0 },
//       "animations": {
//         "Jump": { "length": 0.9, "bones": { "coat": { "move": [[0, 0, 0], [0.4, 0, 60], [0.9, 0, 0]] } },
//                   "slots": { "head": { "shows": [[0, "headDown"]] } }, "events": [[0.9, "End"]] } } },
//     "Small": { "like": "Avatar", "pixels": 1.25, "animations": { "Hop": { "like": "Jump", "length": 0.3 } } } }
//
// Places are those of the figure at rest, from its origin. All sprites are painted on one canvas with the origin as
// pivot, so that they lie on each other as the figure: a bone turns what hangs on it about its own place.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/anim/graph.h"
#include "engine/render/brush.h"

namespace engine {

struct Stand {  // of a bone, from rest
  vec2 move{0};
  float turn = 0;
  vec2 scale{1};
};

struct Animation {
  struct Bone {
    size_t bone;
    Keys move, turn, scale;  // from rest: added, added, a factor
    Stand at(float time) const;
  };
  struct Slot {
    size_t slot;
    std::vector<std::pair<float, std::string>> shows;
    Keys colour;
  };
  struct Moves {
    std::vector<Bone> bones;
    std::vector<Slot> slots;
  };
  std::shared_ptr<const Moves> moves;  // shared by all that are like it
  float length = 0;
  float pace = 1;  // how much faster than in the moves
  std::vector<AnimationEvent> events;
};

struct Figure {
  struct Bone {
    std::string name;
    int parent;  // −1: the origin; else an earlier one
    vec2 at;
    bool object;                           // a child of the skeleton's object goes with it
    Axes stand(const Stand& stand) const;  // from places at rest to those that they have now
  };
  struct Slot {  // drawn in this order
    std::string name;
    size_t bone;
    std::string shows;
  };
  using Skin = std::map<std::string, std::string>;  // what is shown: the sprite for it

  std::string atlas;                // "Game/Hero/Avatar" like the figure, unless it says otherwise
  float pixels = 1;                 // of the sprites, to a unit
  float size = 1;                   // of a unit, as it is drawn: in pixels of the design
  std::vector<std::string> behind;  // endings of sprites that lie behind all parts: outlines
  std::string play;                 // round and round from the start, unless something else is played
  std::vector<Bone> bones;
  std::vector<Slot> slots;
  std::vector<std::pair<std::string, Skin>>
      skins;  // what one lacks is taken from the first, else it is the sprite's name
  std::map<std::string, float, std::less<>> mix;
  std::map<std::string, Animation, std::less<>> animations;

  // Where a bone is at that moment of an animation, in pixels of the design; the origin when there is none.
  vec2 placeOf(std::string_view bone, const Animation& animation, float time) const;
};

Asset<Figure> findFigure(std::string_view path);  // none when there is no such file or figure
bool readValue(std::string_view path, Asset<Figure>& figure);

}  // namespace engine
