// What fallen monsters leave on the ground.
#pragma once

#include <vector>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

class Battle;
struct EntityRow;
struct MissionRow;

// One draw from a Drop group: one and the same item a few times, or what is in a random gift. False when it is nothing.
bool DrawDrop(int group, std::vector<int>& items);

// Equipment and patterns of a boss. So many have fallen in this battle already; the mission allows no more than its
// limits.
void AddSpecialDrops(const EntityRow& fallen, const MissionRow& mission, int equipsDropped, int scrollsDropped,
                     std::vector<int>& items);

// One draw from each of its row's groups; in the last wave of a chapter only bosses leave anything. Theirs is a whole
// treasure, with gear and patterns.
void DropOnEnemyDeath(Battle& battle, int entityId, vec2 position, bool isBoss);

// One lies where it fell, several are thrown around there.
void SpawnDropItems(Battle& battle, const std::vector<int>& items, vec2 position);

}  // namespace game
