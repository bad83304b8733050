// Temporary effects on characters.
#include <gtest/gtest.h>

#include "tests/game/battle/field.h"

using namespace game;

// Gives monsters and the hero slowness, bleeding or haste, either by writing the component
// directly or through the monster's ComponentParam, and then checks distance or health at moments
// chosen around the changes. Positions are compared with a tolerance, health exactly.
TEST(Slowness, RunsOutKindByKind) {
  Field field;
  field.entity(Field::Onion).MoveSpeed = 6;
  const int onion = field.monster({9, 0});
  field->go->GetData(onion)->SetSlowEffect(true);
  *field.of<CDebuffDeceleration>(onion) = {1, 0.5f, 2, 0.8f, 0, 0.1f};
  field.seen();
  field.play(1);
  // The component holds pairs of time and rate. For the first second 0.5 and 0.8 multiply to 0.4;
  // the third pair has no time left and doesn't count. From then until 2 seconds only 0.8 is left.
  EXPECT_NEAR(field.at(onion).x, 9 - 6 * 0.4f, 0.1);
  field.play(0.9f);
  EXPECT_NEAR(field.at(onion).x, 9 - 6 * (0.4f + 0.9f * 0.8f), 0.15);
  EXPECT_EQ(field.seen("end"), "");
  field.play(0.2f);
  EXPECT_EQ(field.seen("end"), "end of fx\n") << "with the last of them";
  EXPECT_EQ(field.of<CDebuffDeceleration>(onion)->GetRate(), 1);
}

TEST(Bleeding, HurtsAtOnceAndThenAgainAndAgain) {
  Field field;
  const int onion = field.monster({5, 0}), weak = field.monster({9, 0});
  *field.of<CDebuffBleed>(onion) = {Field::Darts, 1, 20, 2.5f, 0};
  *field.of<CDebuffBleed>(weak) = {Field::Darts, 1, 100, 1, 0};
  field.frames(1);
  EXPECT_EQ(field.hp(onion), 80);
  EXPECT_EQ(field.seen(),
            "fx 2 at 5 0\nnumber 20 at 5 0\nfx 2 at 9 0\nnumber 100 at 9 0\nsound 3901 at 9 0\ndissolve 2\n");
  EXPECT_FALSE(field.alive(weak));
  field.play(5);
  // The first wound comes at once, the next after 2.5 and 5 seconds: 100 - 3 * 20 = 40.
  EXPECT_EQ(field.hp(onion), 40);

  *field.of<CDebuffBleed>(field->player->PlayerGoIndex) = {0, 1, 30, 0.5f, 0};
  field.frames(2);
  EXPECT_EQ(field->player->Hp, 70) << "the hero bleeds like everybody, but has a health of its own";
  EXPECT_TRUE(field.alive(field->player->PlayerGoIndex));
}

TEST(Haste, ComesNowAndThen) {
  Field field;
  field.entity(Field::Onion).MoveSpeed = 2;
  field.entity(Field::Onion).ComponentParam = {
      Field::json(R"({"Index":2,"CdTime":1,"DuringTime":0.5,"Rate":3,"StartCd":0.5})")};
  const int onion = field.monster({19, 0});
  field.play(0.5f);
  EXPECT_NEAR(19 - field.at(onion).x, 1, 0.1);
  field.play(0.5f);
  // After half a second at speed 2 the rate of 3 holds for the next half: 0.5 * 2 * 3 = 3. Then
  // the onion is back at its own speed.
  EXPECT_NEAR(19 - field.at(onion).x, 1 + 3, 0.2);
  field.play(0.5f);
  EXPECT_NEAR(19 - field.at(onion).x, 1 + 3 + 1, 0.2);
}
