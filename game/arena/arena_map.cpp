/*
 * Builds the ground and walls of a battle from a few large meshes and keeps them around the hero.
 * The constructor picks the strips from the map's locks and ends with a first Step. From then on,
 * Step moves the strips along their endless axes, shifts their pictures the opposite way to the
 * eye, and updates the obstacles. Draw is separate: it works out the scattered things for the
 * given view anew at each call.
 */
#include "game/arena/arena_map.h"

#include <algorithm>
#include <cmath>

#include "engine/render/camera.h"
#include "game/arena/layers.h"
#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/spawning/in_game_map_ctrl.h"
#include "game/tables/mission.h"
#include "game/tables/resources.h"

namespace game {

namespace {

constexpr float Endless = 9;  // tiles
constexpr float Deep = 4;     // times the width of a wall: players at the edge see far beyond it
constexpr float Body = 0.8f;  // half the hero's width, so that a hero at the edge stands before the wall, not on it

std::string pathOf(int resourceId) {
  const ResourcesRow* row = CsvAssistant::GetResourcesCsv().GetRowByKey(resourceId);
  return row ? row->Path : "";
}

// From 0 to 1; always the same for a cell.
float chanceAt(ivec2 cell, uint32_t question) {
  const uint32_t mixed = uint32_t(cell.x) * 73856093u ^ uint32_t(cell.y) * 19349663u ^ question * 83492791u;
  return phaseOf((mixed ^ mixed >> 15) * 2246822519u);
}

}  // namespace

ArenaMap::ArenaMap(const Battle& battle, Object& parent) : battle_(battle), parent_(parent) {
  const InGameMapCtrl& map = *battle.map;
  const MissionRow& mission = battle.mission;
  const vec2 tile(map.WalkableWidth, map.WalkableHeight), edge(map.EdgeWidth, map.EdgeHeight);
  const vec2 outer = tile + (map.LockLR ? vec2(2 * edge.x, 0) : vec2(0));
  add(mission.MapMatResourceId, "Ground", Layers::Ground, tile * Endless,
      {.ends = {1, 1}, .tile = tile, .repeats = vec2(Endless)});
  // Centre of a wall, so that its inner edge lies Body beyond the tile. With a tile 20 wide and an
  // edge of 2, it is (20 + 8) / 2 + 0.8 = 14.8; the wall is 8 wide and begins at 10.8.
  const vec2 beside = (tile + edge * Deep) / 2.f + Body;
  if (map.LockLR) {
    const vec2 size(edge.x * Deep, tile.y * Endless);
    for (const float side : {-1.f, 1.f}) {
      // The negative repeat mirrors the picture on the left side.
      add(mission.EdgeMatResourceId, "Side", Layers::SideEdges, size,
          {.at = {side * beside.x, 0}, .ends = {0, 1}, .tile = tile, .repeats = {side * Deep, Endless}});
    }
  }
  if (map.LockUD) {
    const vec2 size(outer.x * Endless, edge.y * Deep);
    const Strip strip{.ends = {1, 0}, .tile = outer, .repeats = {Endless, Deep}};
    Strip up = strip, down = strip;
    up.at.y = beside.y, down.at.y = -beside.y;
    add(mission.UPEdgeMatResourceId, "Up", Layers::EndEdges, size, up);
    add(mission.DownEdgeMatResourceId, "Down", Layers::EndEdges, size, down);
  }
  std::string place = pathOf(mission.MapMatResourceId);  // "Game/Map/Ground_1"
  // Keeps the ending from the last underscore on, here "_1", to find the matching things and
  // surroundings. Without an underscore, rfind gives npos, and min turns that into erasing the
  // whole text.
  place.erase(0, std::min(place.rfind('_'), place.size()));
  things_.of("Game/Map/Things" + place);
  if (Camera* eye = camera()) eye->around = "Game/Map/Around" + place;
  Step();
}

// Each stretch of ground uses some of the pieces, and neighbours always differ.
void ArenaMap::Draw(vec2 middle, vec2 half) {
  constexpr float apart = 9, stray = 1.6f, reach = 6;
  constexpr int stretch = 4, pieces = 8, some = 4;
  lying_.clear();
  // The margin includes things whose centre lies outside the view. With middle 0 and half 10, the
  // cells run from floor(−16 / 9) = −2 to ceil(16 / 9) = 2.
  const ivec2 from = glm::floor((middle - half - reach) / apart), to = glm::ceil((middle + half + reach) / apart);
  for (ivec2 cell = from; cell.y <= to.y; ++cell.y) {
    for (cell.x = from.x; cell.x <= to.x; ++cell.x) {
      // Each property asks a question of its own, since a shared number would tie, say, size to
      // angle. The answers depend on the cell alone, so things stay put although the list is
      // rebuilt.
      const auto chance = [cell](uint32_t question) { return chanceAt(cell, question); };
      if (chance(0) < 0.35f) continue;
      // Cells in the same square of 4 by 4 share this start. Rounding down, not towards zero,
      // keeps the squares equally large at negative cells.
      const int first = int(chanceAt(glm::floor(vec2(cell) / float(stretch)), 1) * pieces);
      // A step in x adds 1, in y 2 and diagonally 3 or −1, none of them a multiple of 4, so
      // neighbours within a stretch differ. With first = 6, cell (1, 1) gives (6 + 3) % 8 = 1. The
      // mask needs some to be a power of two.
      const int piece = (first + ((cell.x + 2 * cell.y) & (some - 1))) % pieces;
      const vec2 at = (vec2(cell) + 0.5f) * apart + stray * (vec2(chance(2), chance(3)) * 2.f - 1.f);
      const float size = 0.8f + 0.4f * chance(4);
      lying_.push_back({.at = {at.x, Layers::Things, at.y},
                        .angle = 50 * chance(5) - 25,
                        .size = {chance(6) < 0.5f ? size : -size, size},
                        .current = float(piece) + 0.1f});
    }
  }
  things_.draw(lying_);
}

void ArenaMap::add(int resourceId, const char* name, float height, vec2 size, const Strip& strip) {
  Object& made = create(name, &parent_);
  made.setPosition({0, height, 0});
  made.setScale({size.x, 1, size.y});
  strips_.push_back(strip);
  strips_.back().mesh = &made.add<MeshRenderer>();
  strips_.back().mesh->setMaterial(pathOf(resourceId));
}

void ArenaMap::Step() {
  const vec2 hero = battle_.player->Position;
  for (const Strip& strip : strips_) {
    const vec2 at = strip.at + hero * strip.ends;
    Object& object = strip.mesh->object();
    object.setPosition({at.x, object.position().y, at.y});
    // The mesh moves with the hero, so its picture is shifted by the same way, counted in tiles,
    // to seem fixed to the ground. 5 units on a tile of 20 shift it by 0.25. Locked axes have 0 in
    // ends and don't shift.
    strip.mesh->set("_MainTex", vec4(strip.repeats, hero * strip.ends / strip.tile));
  }
  showBlocks();
}

// Block objects are reused by index: the list grows to the largest number wanted so far, and those
// left over are only hidden.
void ArenaMap::showBlocks() {
  const auto& wanted = battle_.map->blocks;
  while (blocks_.size() < wanted.size()) {
    blocks_.push_back({&create("Block", &parent_), nullptr});
    blocks_.back().object->add<MeshRenderer>();
  }
  for (size_t i = 0; i < blocks_.size(); ++i) {
    Object& object = *blocks_[i].object;
    object.setActive(i < wanted.size());
    if (i >= wanted.size()) continue;
    const auto [row, at] = wanted[i];
    // Set at each Step, because the depth depends on the hero's position as well as the block's.
    object.setPosition({at.x, Layers::depth(at.y, battle_.player->Position.y), at.y});
    // Scale and material are set only when this object gets another row. A new one starts with
    // nullptr, so its first row counts as a change.
    if (std::exchange(blocks_[i].row, row) == row) continue;
    object.setScale(vec3(row->Scale));
    object.get<MeshRenderer>()->setMaterial(pathOf(row->MatResourceId));
  }
}

}  // namespace game
