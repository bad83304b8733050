// Equipment and patterns that fallen monsters leave, drawn from the Drop groups. Needs nothing but the tables.
#pragma once

#include <vector>

namespace game {

struct EntityRow;
struct MissionRow;

namespace VornethOutside::DropRules {

// Adds the ids of what this monster leaves. So many pieces and patterns have fallen in this battle already; the mission
// allows no more than its limits.
void AddSpecialDrops(const EntityRow& fallen, const MissionRow& mission, int equipsDropped, int scrollsDropped,
                     std::vector<int>& drops);

bool DrawDrop(int dropId, std::vector<int>& drops);  // one draw from a group; false when it was nothing

}  // namespace VornethOutside::DropRules
}  // namespace game
