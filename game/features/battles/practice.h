// Practice makes the hero stronger in chapters that the player knows. In the newest chapter, each defeat from the
// second on adds a bonus, and each bonus is larger than the last, so that a player who keeps losing wins by about the
// seventh try. Cleared chapters have a fixed bonus, so that players who return to one to grow stronger win there.
#pragma once

namespace game {

struct PlayerAttributes;

int practiceIn(int chapter);  // percent added to attack and health
void addPractice(PlayerAttributes& hero, int chapter);

}  // namespace game
