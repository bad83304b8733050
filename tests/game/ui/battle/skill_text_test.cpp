// What cards say about skills.
#include "game/ui/battle/skill_text.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "tests/game/battle/field.h"

using namespace game;

TEST(ACard, SaysWhatAllLevelsUpToItGiveTogether) {
  setContentFolder("build/content");
  game::Field field;
  // Three levels of one weapon get fixed rates, so the percentages below can be worked out from
  // here.
  WeaponRow &first = field.weapon(10111), &second = field.weapon(10112), &third = field.weapon(10113);
  first.ApRate = 1, second.ApRate = 1.2f, third.ApRate = 1.5f;
  first.ShapeRate = second.ShapeRate = 1, third.ShapeRate = 1.1f;
  first.SpeedRate = 1, second.SpeedRate = third.SpeedRate = 1.3f;
  first.CdTime = 2, second.CdTime = third.CdTime = 1.9f;
  first.Trajectory = second.Trajectory = 1, third.Trajectory = 3;
  const struct {
    int id, before;
    const char* text;
  } cases[] = {
      {10111, 0, "Flicks a glowing dart at the nearest grumbler."},
      {10112, 1, "Damage\u00a0+20%, Ready 5% sooner, Speed\u00a0+30%"},
      {10113, 2, "Damage\u00a0+25%, Shots\u00a0+2, Size\u00a0+10%"},
      {10113, 1, "Damage\u00a0+50%, Shots\u00a0+2, Size\u00a0+10%"},
      {12111, 5, "Five star darts in a row at the nearest grumbler."},
      {11101, 0, "More attack. (+10%)"},
      {11103, 1, "More attack. (+30%)"},
      {11042, 1, "Weapons are ready 12% sooner."},
      {11073, 2, "Recovers health every five seconds. (3%)"},
      {11082, 1, "You take less damage. (-12%)"},
      {20001, 0, "60 gold, at once."},
  };
  // c.before is the level that the text starts from. For 10113 after level 2, damage is 1.5 / 1.2
  // = +25%; after level 1 it is 1.5 / 1 = +50%. Readiness compares CdTime: 1.9 / 2 is 5% sooner.
  // From level 1 to 3 speed and readiness change too, but the expected text names just three
  // changes.
  for (const auto& c : cases) EXPECT_EQ(DescribeSkill(field->skills->GetSkill(c.id), c.before), c.text);
}
