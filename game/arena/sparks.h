// Effects that come by the hundred, such as the star of each hit: records drawn in one call, without objects.
//
// A row of Fx is one of them when its layout file is a single node with <FxSpark/>. All their sheets have pages of one
// size.
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/fields.h"
#include "game/arena/sheets.h"
#include "game/battle/core/battle_view.h"

namespace game {

class Crowd;
class GoManager;

class FxSpark final : public Component {
 public:
  static void describe(Fields<FxSpark>& f) { f.value(FIELDS(FxSpark, Size, Above, Turned)); }
  float Size = 1, Above = 0;  // Above: units up the picture
  bool Turned = false;        // each at another angle
};

class Sparks {
 public:
  Sparks(const GoManager& characters, const Crowd& crowd) : characters_(characters), crowd_(crowd) {}

  bool has(int fxId) { return kindOf(fxId).sheet >= 0; }
  FxHandle add(const Fx& fx);
  static bool isOne(FxHandle fx) { return fx & Mark; }
  void end(FxHandle fx);

  void step(float dt);
  void look(vec2 middle, vec2 half);  // finds what is in view, for draw()
  void draw() { sheets_.draw(seen_); }

 private:
  static constexpr FxHandle Mark = FxHandle(1) << 63;
  struct Kind {
    float sheet = -1, last = 0, size = 1, above = 0, seconds = 0;  // seconds: below 0 until it is ended
    bool turned = false;
  };
  struct One {
    FxHandle use;
    const Kind* kind;
    vec2 at;
    int on;  // a slot, or −1
    float scale, age, seconds;
  };
  const Kind& kindOf(int fxId);

  const GoManager& characters_;
  const Crowd& crowd_;
  std::unordered_map<int, Kind> kinds_;
  std::vector<One> ones_;
  Sheets sheets_{"sheet"};
  std::vector<Instance> seen_;
  FxHandle last_ = Mark;
};

}  // namespace game
