// Which part of the ground is in view.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

TEST(BattleCamera, IsAsWideAsTheWaveAsksFor) {
  Field field;
  // One wave outlasts the whole test, so its ViewNumber is the size the camera has until something
  // asks for another.
  field.mission().TimePart = {0, 1000}, field.mission().WavePool = {10001};
  field.wave(10001).ViewNumber = {16};
  InGameCameraCtrl& camera = *field->camera;
  EXPECT_EQ(camera.Boundary, vec2(9, 16)) << "from the first picture on";
  field.play(1);  // the waves have begun

  // The cases share one camera, so their order matters. It changes by 1.25 a second: from 16 it
  // gets to 16 + 1.6 * 1.25 = 18. A new request sets out from the last size that was reached, not
  // from the present one: "smaller" is broken off at 17.5, yet the way to 10 begins at 20 and
  // gives 20 - 4 * 1.25 = 15.
  const struct {
    const char* what;
    std::vector<int> asked;
    float seconds, height;
  } cases[] = {{"on its way", {20}, 1.6f, 18},
               {"there", {20}, 3.2f, 20},
               {"nothing is no size", {}, 1, 20},
               {"nor is 0", {0, 30}, 1, 20},
               {"the same", {20}, 0.1f, 20},
               {"smaller", {15}, 2, 17.5f},
               {"from the last one reached", {10}, 4, 15}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    field->listener.Broadcast("InGame_Event_CameraSize", c.asked);
    field.play(c.seconds);
    EXPECT_NEAR(camera.OrthographicSize(), c.height, 0.05f);
  }
}

TEST(BattleCamera, StopsWhereAnArenaEnds) {
  Field field;
  field.mission().MapSize = {40, 60};
  field.mission().LREdgeSize = 5;
  field->player->MoveInput = {1, 1};
  field.play(10);
  const vec2 hero = field->player->Position, eye = field->camera->Position;
  EXPECT_EQ(eye.y, hero.y) << "which has no end that way";
  EXPECT_FLOAT_EQ(eye.x, 11.75f);
  // A point exactly on the border of the picture already counts as out of view.
  EXPECT_FALSE(field->camera->ContainInScreen(eye + vec2(field->camera->Boundary.x, 0)));
  EXPECT_TRUE(field->camera->ContainInScreen(hero));

  field->camera->FinishFollow();
  field->player->MoveInput = {-1, -1};
  field.play(1);
  EXPECT_EQ(field->camera->Position, eye);
}

TEST(BattleCamera, DarkensWhatIsFarFromTheHero) {
  Field field;
  InGameCameraCtrl& camera = *field->camera;
  // The mask grows evenly over the last argument, one second here, so half a second gives half of
  // 0.6. Without that argument the new value holds at once, as the end of the test shows.
  camera.SetMask(0.6f, 0.1f, 1);
  EXPECT_EQ(camera.mask(), 0);
  field.play(0.5f);
  EXPECT_NEAR(camera.mask(), 0.3f, 0.01f);
  field.play(1);
  EXPECT_FLOAT_EQ(camera.mask(), 0.6f);
  camera.SetMask(0, 0.2f);
  EXPECT_EQ(camera.mask(), 0);
}

TEST(Obstacles, RepeatWithTheTileAndStandInTheWay) {
  Field field;
  field.mission().MapSize = {40};
  field.mission().BlockArea = {1, 1}, field.mission().BlockPosition = {{-10, -20, 2}};
  const auto stands = [&](vec2 at) {
    return std::ranges::any_of(field->map->blocks, [at](const auto& block) { return block.at == at; });
  };
  // The offset -10, -20 moves by half a tile of 40 to 10, 0 and repeats every 40 in both
  // directions. 130 is three tiles further on, more than is laid out at first.
  EXPECT_TRUE(stands({10, 0})) << "half a tile further where the arena is open";
  EXPECT_TRUE(stands({-30, -40}));
  EXPECT_FALSE(stands({130, 0}));
  field->player->MoveInput = {1, 0};
  float nearest = 100;
  // The distance is taken after each single frame, or the closest moment would be missed.
  for (int frame = 0; frame < 180; ++frame) {
    field.frames(1);
    nearest = std::min(nearest, glm::distance(field->player->Position, vec2(10, 0)));
  }
  EXPECT_NEAR(nearest, 1.3f + 0.5f, 0.02f) << "the hero goes round it";
  EXPECT_GT(field->player->Position.x, 12);
  field->player->UseNavMove = false;
  field.play(3);
  EXPECT_TRUE(stands({130, 0})) << "as the hero comes nearer";
}
