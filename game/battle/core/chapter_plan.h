// What chapters are made for: how strong the hero is by then, and how long they should last. tools/beginner measures
// them by it, and developers who want to see one begin it so.
#pragma once

#include "game/battle/core/start_data.h"

namespace game {

struct ChapterPlan {
  float strength;  // times the attack and health of a new player, with what he has gained by practice there
  int quality;     // of what he wears, for its skills
  int seconds;
};
constexpr int PlannedChapters = 12;
const ChapterPlan& planOf(int chapter);  // of these

// In gear of that quality, 0 being none, with the talents of those days, and so strong with both.
PlayerAttributes plannedHero(int quality, float strength);

}  // namespace game
