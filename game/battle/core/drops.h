// What fallen monsters leave on the ground.
#pragma once

#include <vector>

#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

class Battle;

// One draw from a Drop group: nothing, or one and the same item a few times.
void DrawDrop(int group, std::vector<int>& items);

// One draw from each of its row's groups, but in the last wave of a chapter. A boss leaves gear and patterns too.
void DropOnEnemyDeath(Battle& battle, int entityId, vec2 position, bool isBoss);

// One lies where it fell, several are thrown around there.
void SpawnDropItems(Battle& battle, const std::vector<int>& items, vec2 position);

}  // namespace game
