// Where new monsters appear, and the obstacles of the arena.
#include <gtest/gtest.h>

#include "game/battle/spawning/flush_barrier.h"
#include "game/battle/spawning/flush_pos.h"
#include "tests/game/battle/field.h"
#include "tests/game/tables/changes.h"

using namespace game;

TEST(SpawnRings, AreCutWhereTheArenaEnds) {
  constexpr float endless = 400;
  // Near the left edge the centre is 2 away from it: acos(2 / 6) is 70.53 degrees, so 141.06 are
  // cut off and 218.94 remain. Between two walls each is 2.5 away, acos(2.5 / 5) is 60, and each
  // cuts off 120, which leaves two arcs of 60. At the end of the way the lower one is lost as
  // well.
  const struct {
    const char* what;
    float radius;
    vec2 size, at;
    std::vector<float> arcs;  // how long each is
  } cases[] = {
      {"far from all edges", 5, {40, 40}, {0, 0}, {360}},
      {"just touching one", 5, {40, 40}, {15, 0}, {360}},
      {"near the left edge", 6, {40, 40}, {-18, 0}, {218.94f}},
      {"in a corner", 6, {40, 40}, {-20, -20}, {90}},
      {"between two walls", 5, {5, endless}, {0, 0}, {60, 60}},
      {"between two walls, at the end of the way", 5, {5, endless}, {0, -endless / 2}, {60}},
      {"larger than the arena: drawn in", 11, {6, 6}, {0, 0}, {360}},
  };
  for (const auto& [what, radius, size, at, lengths] : cases) {
    SCOPED_TRACE(what);
    const std::vector<Arc> arcs = GetEdgeAngleRange(radius, size, at, vec2(0));
    ASSERT_EQ(arcs.size(), lengths.size());
    for (size_t i = 0; i < arcs.size(); ++i) EXPECT_NEAR(arcs[i].to - arcs[i].from, lengths[i], 0.01);
    // A ring that was drawn in no longer has the radius asked for, so the points computed below
    // would be wrong for it.
    if (radius > size.x) continue;
    for (const Arc& arc : arcs) {
      for (float part = 0.01f; part < 1; part += 0.07f) {
        const float angle = glm::radians(arc.from + (arc.to - arc.from) * part);
        // Angles run from the y axis towards x: 0 is up, 90 is right. The absolute value folds
        // opposite edges together, so one comparison per axis covers both.
        const vec2 point = glm::abs(at + radius * vec2(std::sin(angle), std::cos(angle)));
        EXPECT_LE(point.x, size.x / 2 + 1e-3f);
        EXPECT_LE(point.y, size.y / 2 + 1e-3f);
      }
    }
  }
}

TEST(Bunches, AnchorAtAPlaceInsideTheArena) {
  Field field;
  field.mission().MapSize = {20}, field.mission().LREdgeSize = 4;
  // The x and z of an offset become x and y on the ground.
  const std::vector<vec3> offsets = {{12, 0, 0}, {0, 0, 6}, {-12, 0, 0}};
  const FlushPosPoint shape(field.battle(), offsets);
  const std::vector<vec2> all = shape.GetFlushPos(vec2(0), 16, false);
  ASSERT_EQ(all.size(), 16u);
  EXPECT_EQ(all[0], vec2(0, 6)) << "the two others lie in the wall";
  EXPECT_NEAR(glm::distance(all[1], vec2(2, 6)), 0, 1e-4);
  // After the anchor come five places at distance 2, then ten at distance 4: 1 + 5 + 10 = 16.
  for (size_t i = 1; i < 6; ++i) EXPECT_NEAR(glm::distance(all[i], all[0]), 2, 1e-4);
  for (size_t i = 6; i < 16; ++i) EXPECT_NEAR(glm::distance(all[i], all[0]), 4, 1e-4);
  // If no offset lies inside the arena there is no anchor, and the result is empty rather than a
  // bunch in the wall.
  const std::vector<vec3> outside = {{12, 0, 0}};
  EXPECT_TRUE(FlushPosPoint(field.battle(), outside).GetFlushPos(vec2(0), 5, false).empty());
}

TEST(Walls, StandSideBySide) {
  // Walls stand about 1.4 apart. The circle is 2 * pi * 14 = 88 long, which takes 63; the box is 2
  // * (14 + 28) = 84 long, which takes 60; each end of the corridor is 14 wide and takes 11.
  const struct {
    const char* what;
    std::vector<vec2> walls;
    size_t count;
  } cases[] = {
      {"circle", FlushBarrier::GetCirclePos({3, 0}, 14), 63},
      {"box", FlushBarrier::GetRectanglePos({3, 0}, 14, 28), 60},
      {"both ends of a corridor", FlushBarrier::GetTopBottomPos({3, 0}, 14, 28), 22},
  };
  for (const auto& [what, walls, count] : cases) {
    SCOPED_TRACE(what);
    EXPECT_EQ(walls.size(), count);
    for (const vec2 wall : walls) {
      int near = 0;
      // Each wall also counts itself, so 2 means at least one neighbour, which is all that the
      // last one in a row has.
      for (const vec2 other : walls) near += glm::distance(wall, other) < 1.41f ? 1 : 0;
      EXPECT_GE(near, 2) << "nobody slips past the one at " << wall.x << " " << wall.y;
    }
  }
}

TEST(Arena, HasObstaclesWhereverTheHeroGoes) {
  Field field;
  field.mission().MapSize = {20};
  field.mission().BlockArea = {1, 1}, field.mission().BlockPosition = {{-5, 0, 1.95f}};
  BlockRow& bush = changeRow(CsvAssistant::GetBlockCsv(), 2);
  bush.Type = 0, bush.Size = {2}, bush.Scale = 1, bush.Position = {0, 0};
  InGameMapCtrl& map = *field->map;
  // One block per tile, on five by five tiles around the start.
  ASSERT_EQ(map.blocks.size(), 25u);
  const auto beside = [&](vec2 at) {
    return std::ranges::any_of(map.ground.blocks, [at](const auto& block) { return block.at == at; });
  };
  EXPECT_TRUE(beside({5, 10}));
  // Ten tiles of 20 further on, the block from 5, 10 stands at 205, 10, and the old place has been
  // given up.
  map.OnLateUpdate({203, 0});
  EXPECT_TRUE(beside({205, 10}));
  EXPECT_FALSE(beside({5, 10}));

  // The hero doesn't get through one.
  field->player->MoveInput = {0, 1};
  // Straight below the block, so walking up leads right into it.
  field->go->bodies.at[0] = {5, 0};
  field.play(4);
  EXPECT_GT(field->player->Position.y, 10);
  EXPECT_GT(std::abs(field->player->Position.x - 5), 1);

  map.ClearRing({5, 10}, 0, 1);  // a fence comes up
  // Going far away and coming back lays the tiles out anew. The cleared place has to stay empty,
  // while the same block in the next tile returns.
  map.OnLateUpdate({203, 0});
  map.OnLateUpdate({0, 0});
  EXPECT_FALSE(beside({5, 10})) << "the hero would be caught between the two";
  EXPECT_TRUE(beside({5, -10}));
}

TEST(Arena, CountsItsTiles) {
  Field field;
  field.mission().MapSize = {20};
  // Tiles are centred, so tile 0 reaches from -10 to 10 and each border lies at an odd multiple of
  // 10: 29 is still in tile 1, 31 in tile 2.
  const std::pair<float, float> cases[] = {{0, 0}, {9.9f, 0}, {10.1f, 1}, {-10.1f, -1}, {29, 1}, {31, 2}, {-31, -2}};
  for (const auto& [x, tile] : cases) EXPECT_EQ(field->map->GetGrid({x, 0}).x, tile) << x;
}
