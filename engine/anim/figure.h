// The format of a skeleton file: figures, with their parts and animations. "Game/Hero/Avatar" is the figure "Avatar" of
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
// Positions are those of the figure at rest, from its origin. All sprites are painted on one canvas with the origin as
// their pivot, so they form the figure when drawn on top of each other. A bone turns its sprites about its own
// position.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/anim/graph.h"
#include "engine/render/brush.h"

namespace engine {

struct Stand {  // a bone's offset from its rest position
  vec2 move{0};
  float turn = 0;
  vec2 scale{1};
};

struct Animation {
  struct Bone {
    size_t bone;
    Keys move, turn, scale;  // relative to rest: offset, added angle, factor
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
  std::shared_ptr<const Moves> moves;  // shared by all animations that are like it
  float length = 0;
  float pace = 1;  // speed, relative to the moves
  std::vector<AnimationEvent> events;
};

struct Figure {
  struct Bone {
    std::string name;
    int parent;  // −1: the origin; else an earlier bone
    vec2 at;
    bool object;                           // a child of the skeleton's object follows it
    Axes stand(const Stand& stand) const;  // maps positions at rest to current ones
  };
  struct Slot {  // drawn in this order
    std::string name;
    size_t bone;
    std::string shows;
  };
  using Skin = std::map<std::string, std::string>;  // the sprite for each name in `shows`

  std::string atlas;                // by default "Game/Hero/Avatar", like the figure
  float pixels = 1;                 // pixels of the sprites for each unit
  float size = 1;                   // design pixels for each unit
  std::vector<std::string> behind;  // name endings of sprites that are drawn behind all parts: outlines
  std::string play;                 // loops from the start until something else is played
  std::vector<Bone> bones;
  std::vector<Slot> slots;
  std::vector<std::pair<std::string, Skin>>
      skins;  // if a skin has no entry, the first skin counts, then the name itself
  std::map<std::string, float, std::less<>> mix;
  std::map<std::string, Animation, std::less<>> animations;

  // Position of a bone at a time of an animation, in design pixels; the origin if there is no such bone.
  vec2 placeOf(std::string_view bone, const Animation& animation, float time) const;
};

Asset<Figure> findFigure(std::string_view path);  // nullptr if there is no such file or figure
bool readValue(std::string_view path, Asset<Figure>& figure);

}  // namespace engine
