// Draws bullets and pickups, straight from the battle's worlds.
//
// A bullet is drawn from its sheet. If there is a layout file with the same path, its MonoBullet tells what is special
// about the bullet. Anything else in that file, such as a trail, becomes an object that follows the bullet.
#pragma once

#include "engine/render/ways.h"
#include "engine/scene/template.h"
#include "game/arena/sheets.h"
#include "game/battle/core/battle.h"
#include "game/battle/systems/components.h"

namespace game {

class MonoBullet final : public Component {
 public:
  static void describe(Fields<MonoBullet>& f) { f.value(FIELDS(MonoBullet, Ground, Once)); }
  bool Ground = false;  // lies below the crowd
  bool Once = false;    // plays its frames once in its lifetime
};

class Shots {
 public:
  Shots(Battle& battle, Object& parent) : battle_(battle), parent_(parent) {}
  ~Shots();
  void step();
  void look(vec2 middle, vec2 half);         // finds what is in view; then draw the layers
  enum Layer { Lying, Own, Theirs, Count };  // the hero is drawn above all of them
  void draw(Layer layer) { layers_[layer].sheets.draw(layers_[layer].seen); }

 private:
  struct Kind {
    float sheet = -1, last = 0;  // last: frame
    Layer layer = Own;
    bool once = false, theirs = false;
    float area = 0;             // at scale 1
    Asset<Template> companion;  // none: it only has a picture
  };
  struct Drawn {
    Sheets sheets{"sheet"};
    std::vector<Instance> seen;
  };
  struct Companion {
    ecs::Entity bullet;
    Ref<Object> object;
  };
  static constexpr size_t MostCompanions = 64;  // beyond that, nobody misses them
  const Kind& kindOf(const CId& id);

  Battle& battle_;
  Object& parent_;
  std::unordered_map<int, Kind> kinds_;
  std::array<Drawn, Count> layers_;
  float faint_ = 1;                    // opacity of the hero's own
  std::vector<Companion> companions_;  // oldest first
  Ways ways_;
};

class Pickups {
 public:
  explicit Pickups(Battle& battle);
  void step();
  void look(vec2 middle, vec2 half);
  void draw() { sheets_.draw(seen_); }

 private:
  struct Kind {
    float sheet, frame, scale;
    bool find = false, beam = false;  // beam: of light, over what an arrow points to
  };
  const Kind& kindOf(int itemId);

  Battle& battle_;
  Sheets sheets_{"cell"};
  float beam_;
  std::vector<int> meshes_;  // Resources ids, by mesh_index
  std::unordered_map<int, Kind> kinds_;
  std::vector<Instance> seen_, finds_;  // finds_: large and thrown ones, above the others
  Ways ways_;
};

}  // namespace game
