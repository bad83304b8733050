// What is special about single bosses. Each is set up by its row, in the middle of an arena away from the origin. The
// hero stands right below it and can't be hurt.
#include <gtest/gtest.h>

#include "game/battle/core/dps_meter.h"
#include "game/battle/util/math_vek.h"
#include "tests/game/battle/field.h"

using namespace game;

namespace {

constexpr vec2 Centre(30, 40);

struct Fight : Field {
  // The fence, the invincibility and the hero's place are set before any boss exists, so a boss
  // that measures its arena on arrival finds it complete.
  Fight() {
    BattlePlayerState& hero = *battle().player;
    hero.BarrierActive = true, hero.BarrierCenter = Centre, hero.BarrierSize = {14, 14};
    hero.SetInvincible(1e6f);
    stand(Centre - vec2(0, 8));
  }
  // Delegates to the plain constructor first. Tests that change the boss's row or the arena use
  // that one instead and call come themselves, because the changes must be made before the monster
  // is set up.
  explicit Fight(int boss) : Fight() { come(boss); }
  void come(int boss) {
    slot = monster(Centre, boss);
    play(1.9f);  // the boss is announced first
  }
  int slot = -1;

  // The hero is body 0. His position is kept both in the player's state and among the bodies, and
  // both must be written or the two would disagree.
  void stand(vec2 at) { battle().player->Position = battle().go->bodies.at[0] = at; }
  template <class What>
  bool until(float seconds, What what) {  // returns whether it happened
    // Asks before each frame, so a condition that already holds costs no time. After a success
    // what() is asked once more for the result, so a condition that uses something up must
    // remember its answer.
    for (int left = int(seconds * 60); left > 0 && !what(); --left) frames(1);
    return what();
  }
  // Counts bullets in flight at this moment, not shots fired. Weapons that share a BulletID are
  // counted together.
  int bulletsOf(int weaponId) {
    int found = 0;
    battle().world.each<CBulletEnemy, CId>(
        [&](CBulletEnemy&, CId& id) { found += id.EntityId == weapon(weaponId).BulletID ? 1 : 0; });
    return found;
  }
  // Waits at most 600 frames and returns nothing if no shot falls. The directions are sorted, so a
  // fan can be compared whatever the order in which its bullets were made.
  std::vector<int> volley() {  // directions of the next volley, in degrees from the one to the hero
    std::vector<int> ways;
    for (int left = 600; left > 0 && ways.empty(); --left) {
      frames(1);
      ways = volleyNow();
    }
    std::ranges::sort(ways);
    return ways;
  }
  std::vector<int> volleyNow() {  // what has been fired since the last call
    std::vector<int> ways;
    // A fixed copy, because newest_ already rises during the pass. Compared with newest_ itself, a
    // bullet visited after one with a higher index would be missed.
    const int before = newest_;
    battle().world.each<CBulletEnemy, CBulletMoveStraight, CId>([&](CBulletEnemy&, CBulletMoveStraight& move, CId& id) {
      // Straight down is 180 degrees, which becomes 0; 155 becomes -25. This is the direction to
      // the hero only while he stands right below the boss.
      if (id.Index > before) ways.push_back(int(std::lround(MathVek::GetAngle(move.Direction))) - 180);
      newest_ = std::max(newest_, id.Index);
    });
    return ways;
  }

 private:
  int newest_ = 0;
};

}  // namespace

TEST(Bosses, FireFansOfTheirOwn) {
  const struct {
    const char* who;
    int boss;
    std::vector<int> fan;
  } cases[] = {
      {"Lady Lettuce, not quite at the hero", 20104, {-50, -30, -10, 10, 30}},
      {"Sergeant Cob", 20201, {-25, 0, 25}},
      {"Sir Pip, not quite at the hero", 20301, {-30, -10, 10}},
      {"Loud Pan", 20404, {-40, -20, 0, 20, 40}},
      {"Auntie Urn at first", 21204, {-24, -12, 0, 12, 24}},
      {"Auntie Urn the second time", 21204, {-18, -6, 6, 18}},
  };
  for (const auto& [who, boss, fan] : cases) {
    SCOPED_TRACE(who);
    Fight field;
    // A boss that walked would no longer be right above the hero, and aimed fans would come out
    // turned by some degrees.
    field.entity(boss).MoveSpeed = 0;
    field.come(boss);
    bool seen = false;
    // A boss may have other attacks too, so up to 40 volleys are watched until one matches the
    // whole fan exactly.
    for (int tries = 0; tries < 40 && !seen; ++tries) seen = field.volley() == fan;
    EXPECT_TRUE(seen);
  }
}

TEST(Bosses, LiftAnArmBeforeTheyThrow) {
  for (const int boss : {20104, 20201, 20401, 20404, 21202, 21204}) {
    SCOPED_TRACE(boss);
    Fight field(boss);
    // Lets a first volley pass and empties the log, so that the measuring starts with a fresh lift
    // of the arm.
    field.volley();
    field.seen();
    const std::string lifts = std::to_string(field.slot) + " plays Skill01";
    int lifted = -1;  // frames ago
    // While no lift has been seen, volleyNow isn't called, so bullets fired meanwhile stay
    // uncounted and don't end the loop.
    for (int left = 30 * 60; left > 0 && (lifted < 0 || field.volleyNow().empty()); --left) {
      if (lifted >= 0) ++lifted;
      // The whole line is compared, so longer names such as Skill01_1 don't match. A new lift
      // starts the count again, and the call to volleyNow drops whatever was fired before it.
      if (field.seen(lifts) == lifts + "\n") lifted = 0, field.volleyNow();
      field.frames(1);
    }
    // Between 39 and 51 frames pass from the lift to the shot. If no lift was seen, lifted is
    // still -1 and this fails.
    EXPECT_NEAR(float(lifted) / 60, 0.75f, 0.1f);
  }
}

TEST(Bosses, SweepFromSideToSideOfTheirArena) {
  Fight field(20303);
  // Both start on the wrong side of what is expected, so the boss really has to reach -7 and 7.
  float left = 99, right = 0;
  for (int frame = 0; frame < 20 * 60; ++frame) {
    field.frames(1);
    const vec2 at = field.at(field.slot) - Centre;
    EXPECT_EQ(at.y, 5);
    left = std::min(left, at.x), right = std::max(right, at.x);
  }
  EXPECT_NEAR(left, -7, 0.1f);
  EXPECT_NEAR(right, 7, 0.1f);
}

TEST(Bosses, FireDownTheirArenaWhereverTheHeroIs) {
  Fight field(20303);
  const auto middle = [&] {
    const std::vector<int> ways = field.volley();
    // 999 is no direction, so a volley that never comes fails the comparison with 0.
    return ways.empty() ? 999 : ways[ways.size() / 2];
  };
  // The last two places are level with the line on which the boss sweeps and beyond its ends, so a
  // fan aimed at the hero would be turned by about 90 degrees.
  for (const vec2 at : {vec2(3, -8), vec2(12, 5), vec2(-12, 5)}) {
    field.stand(Centre + at);
    EXPECT_EQ(middle(), 0);
  }
}

TEST(Bosses, ComeOutOfTheGroundWhereTheHeroWas) {
  Fight field(20501);
  const auto isBelow = [&] { return field.of<CUnHittable>(field.slot) != nullptr; };
  ASSERT_TRUE(field.until(60, isBelow));
  field.play(0.5f);
  // Copied before the hero moves away. The boss must come up here and not at his new place, so its
  // goal is settled within half a second of going down.
  const vec2 hero = field->player->Position;
  const int64_t health = field.hp(field.slot);
  field.shot(field.at(field.slot), {0, 1});
  field.stand(Centre + vec2(5, 5));
  ASSERT_TRUE(field.until(3, [&] { return !isBelow(); }));
  EXPECT_EQ(field.hp(field.slot), health);
  EXPECT_LT(glm::distance(field.at(field.slot), hero), 0.1f);
  EXPECT_EQ(field.bulletsOf(53061), 1);

  ASSERT_TRUE(field.until(60, isBelow));
  field.play(1);
  // Destroyed while it is below: its record must be given back, and neither the sound nor the
  // warning of coming up may follow.
  field->go2ecs->DestroyEntityByGoIndex(field.slot);
  field.seen();
  field.play(4);
  EXPECT_FALSE(field->go->GetData(field.slot)->IsAlive) << "it may fall down there";
  EXPECT_EQ(field.seen("sound 42") + field.seen("warning"), "");
}

TEST(Bosses, GetUpWhenAllOfThemTogetherAreWeak) {
  Fight field;
  const int other = field.monster(Centre + vec2(5, 0), 20203);
  field.come(20503);
  field.play(10);
  EXPECT_EQ(field.at(field.slot), Centre) << "it sits";
  EXPECT_EQ(field.seen(std::to_string(field.slot) + " plays Skill01_1"), "");
  // With 1000 health each, all is 2000 and own is 600. The other is brought down to 399, so
  // together they have 999, just under half, though the boss itself still has more than half of
  // its own.
  const int64_t all = field.hp(field.slot) + field.hp(other), own = field.hp(field.slot) * 6 / 10;
  field->meter->AddTargetDamage(field.slot, field.hp(field.slot) - own);
  field->meter->AddTargetDamage(other, field.hp(other) - (all / 2 - own - 1));
  field.play(10);
  EXPECT_NE(field.seen(std::to_string(field.slot) + " plays Skill01_1"), "");
  EXPECT_NE(field.at(field.slot), Centre);
}

TEST(Bosses, GetUpWhenNobodyHurtsThem) {
  Fight field(20503);
  const std::string rises = std::to_string(field.slot) + " plays Skill01_1";
  // With the 1.9 seconds in come, it has sat for 30.9 seconds here and for 40.9 at the second
  // look; it must rise in between.
  field.play(29);
  EXPECT_EQ(field.seen(rises), "");
  EXPECT_EQ(field.at(field.slot), Centre);
  field.play(10);
  EXPECT_NE(field.seen(rises), "");
}

TEST(Bosses, StrikeWithTheirBranchesIfTheHeroIsNear) {
  constexpr int bark = 20503, branch = 53083, root = 53081;
  Fight field(bark);
  const struct {
    vec2 hero;
    int weapon;
  } cases[] = {{{0, -7}, branch}, {{0, -8}, root}};
  // The limit lies between 7 and 8 units. The cases look for different weapons, so leftovers of
  // the first can't satisfy the second.
  for (const auto& [hero, weapon] : cases) {
    field.stand(Centre + hero);
    EXPECT_TRUE(field.until(30, [&, weapon = weapon] { return field.bulletsOf(weapon) > 0; })) << hero.x;
  }
}

TEST(Bosses, ThrowRocksOutOfTheirHands) {
  for (const auto& [boss, rock] : {std::pair(20203, 53021), std::pair(20304, 53021), std::pair(21203, 53023)}) {
    Fight field(boss);
    SCOPED_TRACE(field.entity(boss).Desc);
    ASSERT_TRUE(field.until(300, [&] { return field.bulletsOf(rock) > 0; }));
    field->world.each<CBulletEnemy, CBulletTransformData>([&](CBulletEnemy&, CBulletTransformData& place) {
      EXPECT_GT(glm::distance(place.Position, field.at(field.slot)), 1);
    });
  }
}

TEST(Bosses, LeaveTheirVenomBehind) {
  Fight field(21203);
  ASSERT_TRUE(field.until(120, [&] { return field.bulletsOf(53102) > 0; }));
  // Destroyed as soon as the first venom lies there. A second later there must be exactly six
  // pieces, so its death neither clears them nor cuts their number.
  field->go2ecs->DestroyEntityByGoIndex(field.slot);
  field.play(1);
  EXPECT_EQ(field.bulletsOf(53102), 6);
}

TEST(Bosses, SendTheirMoonsEvenWhileTheyFall) {  // the first one is due after five seconds
  for (const bool falls : {false, true}) {
    Fight field(21102);
    // With the 1.9 seconds in come this makes 4.8, just before the moon is due; the next half
    // second leads to 5.3, just past it.
    field.play(2.9f);
    if (falls) field->go2ecs->DestroyEntityByGoIndex(field.slot);
    field.play(0.5f);
    EXPECT_EQ(field.bulletsOf(53032), 1);
  }
}

TEST(Bosses, TakeTheBoxOfTheirRushWithThem) {
  Fight field(20103);
  bool warned = false;
  // The log is emptied by reading, and until asks again after a success, so warned has to keep the
  // answer.
  ASSERT_TRUE(field.until(60, [&] { return warned |= !field.seen("warning box").empty(); }));
  field->go2ecs->DestroyEntityByGoIndex(field.slot);
  field.frames(2);
  EXPECT_EQ(field.seen("end of fx"), "end of fx\n");
}

// It lands inside wherever the hero stands: beyond the fence it could not be hurt.
TEST(KingSaucer, LandsInItsArena) {
  constexpr int flight = 100;  // frames; while it is high up, it is seen above the arena
  for (const float side : {-1.f, 1.f}) {
    Fight field;
    field->player->BarrierSize = {14};
    field.stand(Centre + vec2(0, 13.5f * side));
    field.come(21103);
    int outside = 0, longest = 0;
    for (int left = 1800; left > 0; --left) {
      field.frames(1);
      // Counts frames outside in a row and starts again at 0 once it is inside. A landing beyond
      // the fence would let the count run past the length of a flight.
      outside = field->player->IsInBarrier(field.at(field.slot), -0.1f) ? 0 : outside + 1;
      longest = std::max(longest, outside);
    }
    EXPECT_LT(longest, flight) << side;
  }
}

TEST(SirLoosehead, DoesNotTurnToAndFroBelowItsHead) {
  constexpr int head = 30005;
  Fight field(20601);
  int turns = 0;
  for (int left = 20 * 60; left > 0; --left) {
    const bool before = field->go->GetData(field.slot)->FacingRight;
    field.frames(1);
    // Adds 1 for each frame in which the side changed. Flickering all the time would give up to
    // 1200.
    turns += field->go->GetData(field.slot)->FacingRight != before;
    field->go->EachAlive([&](const EntityGoData& record) {
      // Puts the head back right above the body after every frame, so that the two hardly differ
      // sideways, which is where the side to face is least clear.
      if (record.Config->ID == head) field->go->bodies.at[size_t(record.Index)] = field.at(field.slot) + vec2(0, 6);
    });
  }
  EXPECT_LT(turns, 20);
}
