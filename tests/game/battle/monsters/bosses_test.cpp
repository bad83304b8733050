// The bosses as their rows set them up, and what is special about some of them.
#include <gtest/gtest.h>

#include <set>

#include "game/battle/core/dps_meter.h"
#include "game/battle/util/math_vek.h"
#include "tests/game/battle/field.h"

using namespace game;

namespace {

// A boss in its arena. The hero walks about and stands still by turns, and can't be hurt.
struct Arena : Field {
  // The arena takes its shape from the boss's own row and stands around the same point where the
  // boss appears. It is set up before the boss is made.
  explicit Arena(int id) {
    constexpr vec2 middle(0, 7);
    row = &entity(id);
    BattlePlayerState& hero = *battle().player;
    hero.BarrierActive = true, hero.BarrierCenter = middle, hero.BarrierSize = row->BlockRange1;
    hero.SetInvincible(1e6f);
    slot = monster(middle, id);
  }
  const EntityRow* row;
  int slot;

  // Moves the battle on frame by frame in turns of 20 seconds: the hero walks in circles for the
  // first 10, one round in about 7 seconds, and stands for the rest. The input is set anew before
  // every frame.
  void stroll(int count) {
    for (; count > 0; --count) {
      const float time = float(battle().time()), turned = time * 0.9f;
      const bool stands = std::fmod(time, 20.f) > 10;
      battle().player->MoveInput = stands ? vec2(0) : vec2(std::sin(turned), std::cos(turned)) * 0.6f;
      frames(1);
    }
  }
  std::set<int> bullets() {
    std::set<int> kinds;
    battle().world.each<CBulletEnemy, CId>([&](CBulletEnemy&, CId& id) { kinds.insert(id.EntityId); });
    return kinds;
  }
  // Counts living characters by their row. In an Arena this name hides Field::count<C>(), which
  // counts components.
  int count(int id) {
    int found = 0;
    battle().go->EachAlive([&](const EntityGoData& one) { found += one.Config->ID == id ? 1 : 0; });
    return found;
  }
  // Each attack of the boss needs a warning before it. Bullets that lie there for longer are a sign themselves.
  void expectWarnedBlows() {
    using Places = ecs::None<CBulletMoveStraight, CBulletMoveTrackPlayer, CBulletMoveBezier, CBulletMoveStraightFlyBack,
                             CBulletNoCollision>;
    battle().world.each<CBulletEnemy, CId, CBulletTransformData, CBulletShapeData>(
        Places{}, [&](CBulletEnemy& by, CId& blow, CBulletTransformData& place, CBulletShapeData& shape) {
          // Leaves out bullets of others and those that live for a second or longer. The insert
          // comes last, so only a blow that is really checked is remembered, and each is checked
          // once, in the first frame it is seen.
          if (by.EntityId != row->ID || bullet(blow.EntityId).LifeTime >= 1 || !struck_.insert(blow.Index).second)
            return;
          constexpr float walked = 1;  // units: the boss may have gone on since
          for (int angle = 0; angle < 360; angle += 30) {
            // Twelve points around the blow, one unit inside its edge: for a radius of 3 they lie
            // 2 units from its centre.
            const vec2 rim = MathVek::GetDirection(float(angle)) * (shape.CircleRadius - walked);
            EXPECT_TRUE(warned(place.Position + rim)) << "bullet " << blow.EntityId << ", " << angle << " degrees";
          }
        });
  }
  // Waits for a monster of that row. Returns its slot, or −1 if none has come in time.
  int await(int id, float seconds) {
    // Looks after every frame and stops at the first success. If several are there at once, the
    // last one visited is returned.
    for (int left = int(seconds * 60); left > 0; --left) {
      stroll(1);
      int found = -1;
      battle().go->EachAlive([&](const EntityGoData& one) { found = one.Config->ID == id ? one.Index : found; });
      if (found >= 0) return found;
    }
    return -1;
  }

 private:
  std::set<int> struck_;
};

// Gives one boss for each controller, the first in the table, since rows that share a controller
// behave alike apart from their numbers.
std::vector<int> bosses() {
  constexpr int boss = 3;
  // Made for its constructor, which restores the tables; rows changed by an earlier test would be
  // read otherwise.
  Field tables;
  std::vector<int> ids;
  std::set<int> controllers;
  for (const EntityRow& row : CsvAssistant::GetEntityCsv().GetTable()) {
    if (row.Type == boss && controllers.insert(row.ControllerId).second) ids.push_back(row.ID);
  }
  return ids;
}

}  // namespace

TEST(Bosses, OfAllKindsUseWhatTheyHaveStrikeWhereTheyWarnedAndFall) {
  const std::set<std::string> unused = {"30035 WeaponId1", "30025 WeaponId1"};  // their rows name more than they fire
  constexpr int kate = 30025;  // her bombs lie there until they burst, and nothing else warns of them
  for (const int id : bosses()) {
    Arena field(id);
    SCOPED_TRACE(field.row->Desc);
    std::set<int> own, called;
    // Collects what the boss should show from the names of its parameters: those with Weapon name
    // a weapon, whose bullet is looked for, and those that begin with CallId name a monster.
    for (const JsonObject::Member& param : field.row->ControllerParam.members()) {
      if (unused.contains(std::to_string(field.row->ControllerId) + " " + param.name)) continue;
      if (param.name.find("Weapon") != std::string::npos) own.insert(field.weapon(int(param.number)).BulletID);
      if (param.name.starts_with("CallId")) called.insert(int(param.number));
    }
    const vec2 start = field.at(field.slot);
    float furthest = 0;
    constexpr int minute = 3600;
    // Every boss is watched for a minute of 3600 frames. If something is still unseen then, it
    // gets up to five minutes.
    for (int frame = 0; frame < minute || (frame < 5 * minute && !(own.empty() && called.empty())); ++frame) {
      field.stroll(1);
      if (field.row->ControllerId != kate) field.expectWarnedBlows();
      if (frame % 600 == 0) --field.of<CHp>(field.slot)->Value;  // one that nobody hurts would stay next to the hero
      if (frame == 2 * minute / 3)                               // some bosses change when they are weak
        field->meter->AddTargetDamage(field.slot, std::exchange(field.of<CHp>(field.slot)->Value, 1) - 1);
      furthest = std::max(furthest, glm::distance(field.at(field.slot), start));
      if (frame % 4 != 0) continue;
      // What has been seen once is struck off. Both sets have to be empty at the end.
      for (const int kind : field.bullets()) own.erase(kind);
      std::erase_if(called, [&](int kind) { return field.count(kind) > 0; });
    }
    // The message is only built when the check fails, so begin() is never read from an empty set.
    EXPECT_TRUE(own.empty()) << "never fires bullet " << *own.begin();
    EXPECT_TRUE(called.empty()) << "never calls " << *called.begin();
    EXPECT_TRUE(furthest > 1 || field.row->MoveSpeed == 0) << "stands still";

    field->go2ecs->DestroyEntityByGoIndex(field.slot);
    // Throws away the older lines, so the death animation has to come from the two frames after
    // this.
    field.seen();
    field.frames(2);
    EXPECT_NE(field.seen(std::to_string(field.slot) + " plays Death"), "");
    field.play(5);
    EXPECT_FALSE(field->go->GetData(field.slot)->IsAlive);
  }
}

TEST(Bosses, HurtNobodyWhileTheyAreAnnounced) {
  for (const int id : bosses()) {
    Field field;
    SCOPED_TRACE(field.entity(id).Desc);
    field.monster({0, 0}, id);  // right where the hero stands
    // Stays just below the 1.8 seconds that the announcement takes in the test of vanishing
    // bosses. Up to then neither touch nor bullets may hurt the hero.
    field.play(1.75f);
    EXPECT_EQ(field->player->Hp, 100);
    EXPECT_EQ(field.count<CBulletEnemy>(), 0);
  }
}

TEST(Bosses, FeelWhatHurtsTheirHeadsAndRecoverWhenTheyLoseThem) {
  const struct {
    int boss;
    std::vector<int> heads;
  } cases[] = {{20601, {30005}}, {21001, {30027, 30028}}};
  for (const auto& [boss, heads] : cases) {
    for (const int kind : heads) {
      Arena field(boss);
      SCOPED_TRACE(field.entity(kind).Desc);
      // The head is a character of its own that the boss sends out during the fight, so the test
      // waits up to two minutes for it.
      const int head = field.await(kind, 120);
      ASSERT_GE(head, 0);
      // The hero is unarmed and nobody else hurts the boss, so its health has to fall by exactly
      // what the head takes.
      const int64_t left = field.hp(field.slot) - 50;
      field->go2ecs->TakeDamageEvent(head, 50);
      EXPECT_EQ(field.hp(field.slot), left);
      field.seen();
      field->go2ecs->DestroyEntityByGoIndex(head);
      // Gives the boss time to notice the loss and walk again. The damage that follows goes to the
      // slot of the dead head and must not reach the body.
      field.play(0.5f);
      field->go2ecs->TakeDamageEvent(head, 100);
      EXPECT_EQ(field.hp(field.slot), left) << "that head is no longer a part of the boss";
      EXPECT_NE(field.seen(std::to_string(field.slot)).find(" plays Move\n"), std::string::npos) << "it walks again";
      field.play(10);  // until the lost head has faded
      // A new head has to come after the lost one. It is needed for the last check, that it falls
      // together with the boss.
      ASSERT_GE(field.await(kind, 120), 0);
      field->go2ecs->DestroyEntityByGoIndex(field.slot);
      field.play(5);
      EXPECT_EQ(field.count(kind), 0) << "none outlives its body";
    }
  }
}

TEST(Bosses, CatchTheirHeadsAgain) {
  for (const int boss : {20601, 21001}) {
    Arena field(boss);
    SCOPED_TRACE(field.row->Desc);
    int most = 0, returned = 0;
    // 360 steps of 15 frames make 90 seconds. Heads of both bosses are added up, as the kinds of
    // the other one count 0.
    for (int quarter = 0; quarter < 4 * 90; ++quarter) {  // some heads are back at once
      const int before = field.count(30005) + field.count(30027) + field.count(30028);
      field.stroll(15);
      const int now = field.count(30005) + field.count(30027) + field.count(30028);
      // Fewer heads than a quarter of a second before means that one has come back. Nobody hurts
      // them here, so they don't go by dying.
      most = std::max(most, now), returned += now < before ? 1 : 0;
    }
    EXPECT_EQ(most, 1);
    EXPECT_GT(returned, 1);
  }
}

TEST(Bosses, WithoutRoomForTheirHeadFightOn) {
  Arena field(21001);
  while (EntityGoData* taken = field->go->TryPop(*field.row, vec2(99))) field->go->bodies.on[size_t(taken->Index)] = 0;
  // By now every free slot has been taken and its body switched off, so the boss finds no place
  // for a head.
  field.seen();
  field.stroll(30 * 60);
  const std::string played = field.seen(std::to_string(field.slot) + " plays ");
  // Compares the last walk with the first attack: after trying to send its head, the boss has to
  // walk again. If the attack never came, find() would return the largest value and the check
  // would fail.
  EXPECT_GT(played.rfind(" plays Move\n"), played.find(" plays Atk02\n"));
}

TEST(Bosses, ThatVanishAreNotHitAndComeBackWhereTheHeroStood) {
  Arena field(29103);
  field.play(1.8f + 3.2f);  // announced, then following
  // Kept from the moment the boss is gone. The hero then runs for 1.5 seconds at 6 units a second,
  // so this place can be told from where he is when it returns.
  const vec2 hero = field->player->Position;
  EXPECT_NE(field.seen("warning circle"), "");
  const int64_t before = field.hp(field.slot);
  // Fired from the boss's own place, so it would hit at once if the boss could be hit. The same
  // shot after its return does.
  field.shot(field.at(field.slot), {0, 1});
  field.frames(3);
  EXPECT_EQ(field.hp(field.slot), before);
  field->player->MoveInput = {1, 0};
  field.play(1.5f);
  EXPECT_LT(glm::distance(field.at(field.slot), hero), 0.5f);
  field.shot(field.at(field.slot), {0, 1});
  field.frames(3);
  EXPECT_LT(field.hp(field.slot), before);
}

TEST(Bosses, RushAlongTheBoxThatShowsTheirWay) {
  for (const int id : {20103, 20203, 20304, 20604, 20901, 20903, 21203}) {
    Arena field(id);
    SCOPED_TRACE(field.row->Desc);
    // Twice the normal way of one frame. Any longer step is taken for a rush; slower ones are
    // ordinary walking and need no warning.
    const float fast = 2 * field.row->MoveSpeed / 60;
    // The start value lies far enough back that no step counts before the first box: -1000 + 180
    // is still below frame 0.
    int rushed = 0, aimed = -1000;
    for (int frame = 0; frame < 300 * 60 && rushed < 100; ++frame) {
      const vec2 before = field.at(field.slot);
      field.stroll(1);
      // Read in every frame, so that a box found in it was shown just now.
      const std::string seen = field.seen();
      if (seen.find("warning box") != seen.npos) aimed = frame;
      const vec2 step = field.at(field.slot) - before;
      const bool touches = glm::distance(before, field->player->Position) < 3;  // then the two push each other
      if (frame > aimed + 3 * 60 || touches || glm::length(step) < fast) continue;
      ++rushed;
      // The place where the step began has to lie in a warning that still holds or ended less than
      // half a second ago.
      EXPECT_TRUE(field.warned(before)) << "second " << frame / 60.f;
    }
    // Without enough fast steps the loop would have checked next to nothing and passed all the
    // same.
    EXPECT_GT(rushed, 30);
  }
}

// In a corner of a large arena no boss could reach a hero without coming closer, nor be reached.
TEST(Bosses, ComeInTheEndToAHeroWhoStaysAway) {
  constexpr vec2 half(17, 22);
  for (const int id : bosses()) {
    Field field;
    SCOPED_TRACE(field.entity(id).Desc);
    // Gives every boss the same weak attack. It has to be set before the next line, which starts
    // the battle.
    field.entity(id).Ap = 10;
    BattlePlayerState& hero = *field->player;
    hero.BarrierActive = true, hero.BarrierSize = {half.x, half.y};
    // The position is kept twice, in the player's state and in the bodies at the hero's slot 0,
    // and both have to agree. The corner is about 28 units from the boss in the middle.
    hero.Position = field->go->bodies.at[0] = half;
    field.monster({0, 0}, id);
    // Waits second by second for the first hit, 70 seconds at most.
    for (int left = 70; left > 0 && hero.CountPlayerHit == 0; --left) field.play(1);
    EXPECT_GT(hero.CountPlayerHit, 0);
  }
}
