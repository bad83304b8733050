// What monsters drop when they die.
#pragma once

#include <vector>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

class Battle;
struct EntityRow;
struct MissionRow;

// Draws once from a Drop group: an item, maybe several times, or a random gift's content. False if it was nothing.
bool DrawDrop(int group, std::vector<int>& items);

// Adds a boss's equipment and patterns. The counts say what has dropped in this battle already, since the mission
// limits both.
void AddSpecialDrops(const EntityRow& fallen, const MissionRow& mission, int equipsDropped, int scrollsDropped,
                     std::vector<int>& items);

// Drops one draw from each group of the monster's row, but not in the last wave of a chapter or trial. A chapter's
// bosses also drop gear and patterns, in every wave.
void DropOnEnemyDeath(Battle& battle, int entityId, vec2 position, bool isBoss);

// A single item lies at the position, several are scattered around it.
void SpawnDropItems(Battle& battle, const std::vector<int>& items, vec2 position);

}  // namespace game
