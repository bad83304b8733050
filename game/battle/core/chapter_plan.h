// The balance targets of the chapters: how strong the hero is by then, and how long a chapter should last.
// tools/beginner measures against them, and developers can start a chapter with such a hero.
#pragma once

#include "game/battle/core/start_data.h"

namespace game {

struct ChapterPlan {
  float strength;  // factor on a new player's attack and health
  int quality;     // of the hero's gear, for its skills
  int seconds;
};
constexpr int PlannedChapters = 12;
const ChapterPlan& planOf(int chapter);  // 1 to PlannedChapters

// A hero in gear of that quality (0: none), with the talents usual by then, scaled to that total strength. `held`: the
// first level of the weapon that comes with the gear; 0: the usual one.
PlayerAttributes plannedHero(int quality, float strength, int held = 0);

// What such a hero finds in a chapter beyond the drops of everybody: food, with the talent for it.
std::optional<KillDropPlan> plannedDrops(const PlayerAttributes& hero);

}  // namespace game
