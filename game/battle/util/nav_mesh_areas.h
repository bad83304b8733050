// Parts of the ground, as bits. They tell where a character may go.
#pragma once

namespace game::NavMeshAreas {

constexpr int Walkable = 1;
constexpr int NotWalkable = 2;
constexpr int Jump = 4;  // over obstacles
constexpr int Wall = 8;  // the edge of the arena, open only to those that pass through walls

constexpr int GetArea(bool throughWall) { return throughWall ? Walkable | Wall : Walkable; }
constexpr bool ContainWall(int area) { return (area & Wall) != 0; }
constexpr bool CheckAnd(int area1, int area2) { return (area1 & area2) != 0; }

}  // namespace game::NavMeshAreas
