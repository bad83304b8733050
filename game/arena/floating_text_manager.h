// Numbers that rise from characters that are hit or healed: at most a thousand at once, drawn in one call.
//
// A number swells while it rises, then shrinks and fades. Its colour tells how far it is above a usual hit. A burst
// behind it marks a critical hit.
#pragma once

#include <array>
#include <vector>

#include "engine/base/random.h"
#include "game/arena/sheets.h"
#include "game/battle/core/battle_view.h"

namespace game {

class FloatingTextManager {
 public:
  FloatingTextManager();

  void CreateFloatingText(vec2 position, int value, FloatingTextType type);  // none when all are in use
  void SetDefaultDamageNumber(int usualHit) { defaultDamageNumber_ = usualHit; }
  Colour GetDamageRankColor(int damage) const;
  Colour GetFloatingTextColor(int damage) const;  // the same in three steps, without the table; unused

  void Step(float dt);
  void Draw(vec2 middle, vec2 half);  // what the camera sees

  // The glyphs of a number, from the last to the first: digits, and 10 for thousands.
  struct Glyphs {
    std::array<int8_t, 4> all{};
    int count = 0;
  };
  static Glyphs GlyphsOf(int number);

 private:
  struct Text {
    vec2 at;
    float height;  // one of Layers
    float age;     // seconds
    Colour colour;
    Glyphs glyphs;
    int badge;  // −1: none
  };
  struct Rank {
    int rate;  // times a usual hit
    Colour colour;
  };

  std::vector<Rank> colorRank_;  // ascending
  int defaultDamageNumber_ = 1;
  std::vector<Text> texts_;  // the oldest first; all live equally long
  Random chance_{0};
  Sheets sheets_{"cell"};
  std::vector<Instance> seen_;
};

}  // namespace game
