// The shapes in which monsters attack.
#include "game/battle/spawning/formations.h"

#include <gtest/gtest.h>

#include "game/battle/entities/entity_factory.h"
#include "game/battle/util/math_vek.h"
#include "tests/game/battle/field.h"

using namespace game;

namespace {

struct Ground {
  const char* name;
  // One number stands for both width and height.
  std::vector<float> size;
  float sides, ends;  // how wide their walls are
  vec2 hero;
};
// Tests pick arenas by index: the ring test needs the open one first, the corner test the closed
// one third.
const Ground arenas[] = {
    {"open", {40}, 0, 0, {50, 70}}, {"corridor", {24, 40}, 5, 0, {8, 90}}, {"closed", {34, 44}, 5, 5, {0, 15}}};

// The sizes go into the mission before the battle is first used. The hero's place is written
// straight into the body record, so two frames run before a test reads Position or asks for a
// formation around it.
void enter(Field& field, const Ground& arena) {
  field.mission().MapSize = arena.size;
  field.mission().LREdgeSize = arena.sides, field.mission().UDEdgeSize = arena.ends;
  field->go->bodies.at[size_t(field->player->PlayerGoIndex)] = arena.hero;
  field.frames(2);
}

}  // namespace

TEST(Formations, GatherOutOfSightInsideTheArena) {
  for (const Ground& arena : arenas) {
    SCOPED_TRACE(arena.name);
    Field field;
    enter(field, arena);
    for (const Formation shape : {Formation::Ring, Formation::Wall, Formation::Herd, Formation::Pincers}) {
      // A ring is asked for only in the open arena, as the other two have walls at their sides.
      if (shape == Formation::Ring && arena.sides > 0) continue;
      // FormUp may choose differently at each call, so one good result would prove little.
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
        // Of the 30 asked for, up to a third may be missing where the arena has no room.
        EXPECT_GE(count, 20u) << int(shape);
      }
    }
  }
}

// The gap stays open while they march.
TEST(Formations, LeaveAWayOutThatTheHeroSees) {
  for (const Ground& arena : arenas) {
    SCOPED_TRACE(arena.name);
    Field field;
    enter(field, arena);
    const vec2 hero = field->player->Position;
    for (const Formation shape : {Formation::Wall, Formation::Pincers}) {
      for (int i = 0; i < 20; ++i) {
        std::vector<float> places;  // across their way
        // The places of all squads go into one list, so a gap counts only if no squad of the
        // formation closes it.
        for (const Squad& squad : FormUp(field.battle(), shape, 40)) {
          // A squad that marches sideways stands in an upright line, so its gap lies along y; one
          // that marches up or down has it along x.
          const bool upright = HeadingOf(squad.type, {}, {}).x != 0;
          for (const vec2 at : squad.positions) places.push_back(upright ? at.y - hero.y : at.x - hero.x);
        }
        std::ranges::sort(places);
        const auto wide = [](float left, float right) { return right - left > 5; };
        const auto gap = std::ranges::adjacent_find(places, wide);
        // Without a gap the iterator is the end, and the next line would read past the list.
        ASSERT_NE(gap, places.end()) << int(shape);
        // The middle of the gap has to be in view. Neighbours at -2 and 6 are 8 apart with their
        // middle at 2, well within half the picture's width.
        EXPECT_LT(std::abs(*gap + *(gap + 1)) / 2, field->camera->Boundary.x) << int(shape);
      }
    }
  }
}

TEST(Formations, PassAHeroInACorner) {
  Field field;
  enter(field, arenas[2]);
  // A target far outside is clamped to the corner. The place is read again after a second, since
  // the hero may have been pushed a little by then.
  field->go->bodies.at[size_t(field->player->PlayerGoIndex)] = field->player->ClampPosition({-100, -100});
  field.play(1);
  const vec2 corner = field->player->Position;
  for (const Formation shape : {Formation::Wall, Formation::Herd, Formation::Pincers}) {
    for (int i = 0; i < 20; ++i) {
      for (const Squad& squad : FormUp(field.battle(), shape, 30)) {
        const bool upright = HeadingOf(squad.type, {}, {}).x != 0;
        for (const vec2 at : squad.positions) {
          // Measured across the march, nobody's way comes closer than 1.2, so the hero can stand
          // still in the corner and isn't run over.
          EXPECT_GT(std::abs(upright ? at.y - corner.y : at.x - corner.x), 1.2f) << int(shape);
        }
      }
    }
  }
}

TEST(Formations, LeaveARingOpenOnOneSide) {
  Field field;
  enter(field, arenas[0]);
  std::vector<float> angles;
  const std::vector<Squad> squads = FormUp(field.battle(), Formation::Ring, 40);
  for (const vec2 at : squads.front().positions) {
    angles.push_back(MathVek::GetAngle(at - field->player->Position));
  }
  std::ranges::sort(angles);
  // The gap across 0 degrees isn't between sorted neighbours, so it is taken first. Angles of 10,
  // 100 and 350 give 10 + 360 - 350 = 20 here, and the loop then finds 90 and 250.
  float widest = angles.front() + 360 - angles.back();
  for (size_t i = 1; i < angles.size(); ++i) widest = std::max(widest, angles[i] - angles[i - 1]);
  EXPECT_GT(widest, 60);
}
