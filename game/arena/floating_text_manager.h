// Numbers that rise from characters that are hit or healed: at most a thousand at once, drawn in one call. Where hits
// come close together, some are left out so that the others can be read. Those of a crowd are few, small and faint.
//
// A number swells while it rises, then shrinks and fades. Its colour tells how far it is above a usual hit. A burst
// behind it marks a critical hit.
#pragma once

#include <array>
#include <vector>

#include "engine/base/random.h"
#include "game/arena/elbow_room.h"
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
  void Draw(vec2 middle, vec2 half, vec2 hero);  // keeps clear of the hero

  // The glyphs of a number, from the last to the first: digits, and 10 for thousands.
  struct Glyphs {
    std::array<int8_t, 4> all{};
    int count = 0;
  };
  static Glyphs GlyphsOf(int number);

 private:
  struct Text {
    vec2 at;
    float age;  // seconds
    Colour colour;
    Glyphs glyphs;
    int badge;       // −1: none
    bool isOfCrowd;  // smaller and fainter
  };
  struct Rank {
    int rate;  // times a usual hit
    Colour colour;
  };

  std::vector<Rank> colorRank_;  // ascending
  int defaultDamageNumber_ = 1;
  std::vector<Text> texts_;  // the oldest first; all live equally long
  Random chance_{0};
  static constexpr vec2 Apart{2.8f, 1.5f};
  ElbowRoom room_{Apart, 0.5f};  // until one fades
  ElbowRoom crowdRoom_{2.f * Apart, 0.5f};
  Sheets sheets_{"cell"};
  std::vector<Instance> seen_;
};

}  // namespace game
