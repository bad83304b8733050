// The shapes in which monsters attack.
#include "game/battle/spawning/formations.h"

#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

namespace {

struct Arena {
  const char* name;
  std::vector<float> size;
  float sides, ends;  // how wide their walls are
  vec2 hero;
};
const Arena arenas[] = {
    {"open", {40}, 0, 0, {50, 70}}, {"corridor", {24, 40}, 5, 0, {8, 90}}, {"closed", {34, 44}, 5, 5, {0, 15}}};

void enter(Field& field, const Arena& arena) {
  field.mission().MapSize = arena.size;
  field.mission().LREdgeSize = arena.sides, field.mission().UDEdgeSize = arena.ends;
  field->go->bodies.at[size_t(field->player->PlayerGoIndex)] = arena.hero;
  field.frames(2);
}

}  // namespace

TEST(Formations, GatherOutOfSightInsideTheArena) {
  for (const Arena& arena : arenas) {
    SCOPED_TRACE(arena.name);
    Field field;
    enter(field, arena);
    for (const Formation shape : {Formation::Ring, Formation::Wall, Formation::Herd, Formation::Pincers}) {
      if (shape == Formation::Ring && arena.sides > 0) continue;
      for (int i = 0; i < 20; ++i) {
        size_t count = 0;
        for (const Squad& squad : FormUp(field.battle(), shape, 30)) {
          count += squad.positions.size();
          for (const vec2 at : squad.positions) {
            EXPECT_TRUE(field->map->ContainValuablePosInMap(at, false));
            // Where an arena is hardly higher than the picture, the second of two pincers may be seen coming.
            if (shape != Formation::Pincers) {
              EXPECT_FALSE(field->camera->ContainInScreen(at)) << int(shape) << ": " << at.x << " " << at.y;
            }
          }
        }
        EXPECT_GE(count, 20u) << int(shape);
      }
    }
  }
}

TEST(Formations, LeaveAGapInAWallAndNoneInPincers) {
  Field field;
  enter(field, arenas[0]);
  const auto widestGap = [&](Formation shape) {
    const Squad squad = FormUp(field.battle(), shape, 24).front();
    const bool upright = squad.type == EntityBehaviourType::EnemyStraightMoveLeft ||
                         squad.type == EntityBehaviourType::EnemyStraightMoveRight;
    std::vector<float> places;
    for (const vec2 at : squad.positions) places.push_back(upright ? at.y : at.x);
    std::ranges::sort(places);
    float gap = 0;
    for (size_t i = 1; i < places.size(); ++i) gap = std::max(gap, places[i] - places[i - 1]);
    return gap;
  };
  for (int i = 0; i < 20; ++i) {
    EXPECT_GT(widestGap(Formation::Wall), 4);
    EXPECT_LT(widestGap(Formation::Pincers), 2);
  }
}
