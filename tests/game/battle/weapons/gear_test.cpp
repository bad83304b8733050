// The effects of worn gear: when they begin and end, and that nothing stays behind.
#include <gtest/gtest.h>

#include "game/battle/skills/battle_skill_manager.h"
#include "game/framework/format.h"
#include "tests/game/battle/field.h"

using namespace game;

namespace {

// Dresses a hero in one piece of gear and turns the outcome into text that a table can hold. A
// test builds a Worn with a class and its params, lets things happen through hit, eat, kill, walk
// and fall, and compares now() with the expected line. goOnFrom carries the state into a second
// Worn, which shows what outlasts an interruption. The rows and start are filled in the
// constructor, before the battle is used.
struct Worn : Field {
  static constexpr int Gear = Darts, Elite = 10102;

  Worn(int classId, const char* params) {
    WeaponRow& row = weapon(Gear);
    row.weapon_class_id = classId, row.Params = json(params);
    row.LaunchType = -1, row.MainParamCreatorID = 4;
    // A burst is a Dart that stands still for half a second. This is why a case that plays for 0.5
    // seconds after a burst expects it to be gone.
    bullet(Dart).Speed = 0, bullet(Dart).LifeTime = 0.5f, bullet(Dart).ThroughCount = 0, bullet(Dart).EventId = 1;
    // The copy must come first, since it would overwrite the ID and Type set below. With an Ap of
    // 0 the monsters do no damage of their own, so the hero's health changes only through what the
    // case does.
    entity(Elite) = entity(Onion);
    entity(Elite).ID = Elite, entity(Elite).Type = 2;
    entity(Onion).Ap = entity(Elite).Ap = 0;
    start.playerAttributes.WeaponIds = {Gear};
    start.playerAttributes.Stats = {{StatsGroup::CritProb, 100}};
  }

  // ---- what may happen to the hero

  BattlePlayerState& hero() { return *battle().player; }
  // The time played afterwards keeps two hits in a row apart and lets the gear respond before
  // now() is read.
  void hit(int damage = 10, DamageSource source = DamageSource::Bullet) {
    hero().TakeDamage(damage, 0, source);
    play(0.2f);
  }
  void eat() { hero().Heal(10, HealSource::Meat); }
  // Each victim stands at 20, far from the hero, and has 1 health, so one shot from right beside
  // it is enough. The shot is a Stone, which now() doesn't count among the bursts. A kill takes 4
  // frames, so even five of them pass in a third of a second and effects with a time limit are
  // still on.
  void kill(int count, int id = Onion) {
    for (; count > 0; --count) {
      of<CHp>(monster({20, 0}, id))->Value = 1;
      shot({19, 0}, {1, 0}, Stone);
      frames(4);
    }
  }
  void walk(float seconds) {
    hero().MoveInput = {1, 0};
    play(seconds);
    hero().MoveInput = {0, 0};
    // One more frame with the stick at rest, so that the battle has seen the hero stand still
    // before anything is checked.
    frames(1);
  }
  // The damage is far more than the hero's health, and the 5 seconds leave time for a revival and
  // for whatever is short-lived to pass.
  void fall() {
    hero().TakeDamage(10000, 0, DamageSource::Bullet);
    play(5);
  }

  // ---- the outcome: stats that have changed, then everything else

  std::string stats() {
    const StatsGroup now = battle().stats->PlayerGroup;
    // What the hero would have without the gear: its own row and the stats it starts with. The
    // critical chance from the constructor is part of it and therefore never shows up as a change.
    const StatsGroup before = StatsGroup().MergeEntity(Hero).Accumulate(start.playerAttributes.Stats);
    std::string text;
    for (int i = 0; i < StatsGroup::Count; ++i) {
      const float value = now.GetStat(i);
      if (std::abs(value - before.GetStat(i)) < 1e-4f) continue;
      // Prints the value itself and not the difference, with two decimals at most: 1.2 and not
      // 0.2. The names come in the order of their indexes, and the expected texts have to keep to
      // it.
      text += Utils::FormatString("{0} {1:0.##}, ", StatsGroup::GetStatName(i), value);
    }
    return text;
  }
  // Adds to the stats what isn't one, in a fixed order: bursts, shields, safety, health, onions.
  // Whatever is as usual is left out, so an empty text means a hero at full health with nothing
  // going on.
  std::string now() {
    std::string text = stats();
    const auto add = [&](const char* what, auto value) { text += Utils::FormatString(what, value) + ", "; };
    int bursts = 0;
    battle().world.each<CBulletHero, CId>([&](CBulletHero&, CId& id) { bursts += id.EntityId == Dart; });
    if (bursts > 0) add("bursts {0}", bursts);
    if (hero().ShieldCount > 0) add("shields {0}", hero().ShieldCount);
    if (hero().Invincible) add("safe{0}", "");
    if (hero().GetHpCeil() != 100) add("health {0}", hero().GetHpCeil());
    // Monsters that are already being removed are passed over, or else those just killed would be
    // listed with their last health.
    battle().world.each<CEntityEnemy, CHp>(ecs::None<CDestroyDelay>{}, [&](CHp& hp) {
      if (hp.Value != 100) add("onion {0}", int(hp.Value));
    });
    return text;
  }

  // The same hero in a battle that resumes where this one stands.
  void goOnFrom(Worn& before) {
    // Must be called on a new Worn, made with the same class and params, before its battle is
    // used. Player and skills write into the same resume data.
    start.isResume = true;
    before->player->SaveResume(start.resume);
    before->skills->SaveResume(start.resume);
  }

 private:
  static constexpr int Stone = 22111;  // a shot that doesn't come from the gear
};

}  // namespace

// Runs each piece of gear through two stages and takes it off. Most numbers follow from the
// params. Class 9 needs 2 kills a level and stops at level 2, so 5 kills give 1.2 and 3 more
// change nothing. Class 33 multiplies with each revival: 1.2 * 1.2 = 1.44 and 1.1 * 1.1 = 1.21.
TEST(Gear, ActsAndEndsAndLeavesNothingBehind) {
  using Happens = std::function<void(Worn&)>;
  const Happens nothing = [](Worn&) {};
  // The time is captured by value, because the returned function runs long after this call has
  // ended.
  const auto seconds = [](float time) { return [=](Worn& hero) { hero.play(time); }; };
  const struct {
    int classId;
    const char* params;
    Happens begins;
    const char* does;
    Happens ends;
    const char* leaves;
    const char* kept;  // if the battle is interrupted before that and resumes
  } cases[] = {
      {8, R"({"During":1,"Interval":0.3,"ApConstValue":2,"ApRateValue":0.5})",
       [](Worn& hero) {
         // The shot takes 20. In the following second the wound opens three times, every 0.3
         // seconds, for 7 each, which is 2 plus half of 10: 80 - 21 = 59.
         hero.monster({3, 0}), hero.shot({2, 0}, {1, 0}, 22111), hero.play(0.2f);
       },
       "onion 80, ", seconds(2), "onion 59, ", ""},
      {9, R"({"KillCount":2,"MaxLevel":2,"Value":0.1})", [](Worn& hero) { hero.kill(5); }, "ApRate 1.2, ",
       [](Worn& hero) { hero.kill(3); }, "ApRate 1.2, ", ""},
      {10, R"({"KillCount":1,"MaxLevel":-1,"Value":0.1})", [](Worn& hero) { hero.kill(1); }, "CdTimeRate 0.9, ",
       [](Worn& hero) { hero.kill(2); }, "CdTimeRate 0.7, ", ""},
      {11, R"({"KillCount":2,"MaxLevel":-1,"Value":5})", [](Worn& hero) { hero.hit(50), hero.kill(3); }, "health 55, ",
       [](Worn& hero) { hero.kill(1); }, "health 60, ", "health 55, "},
      {12, R"({"BulletId":20111,"Cd":0.4})", [](Worn& hero) { hero.kill(2); }, "bursts 1, ", seconds(0.5f), "", ""},
      {13, R"({"Value":2})", [](Worn& hero) { hero.kill(1, Worn::Elite); }, "HpAutoRecoverPercent 2, ",
       [](Worn& hero) { hero.hit(); }, "health 90, ", ""},
      {14, R"({"Value":0.2})", [](Worn& hero) { hero.kill(2, Worn::Elite); }, "ApRate 1.2, ",
       [](Worn& hero) { hero.hit(10, DamageSource::Collision); }, "health 90, ", ""},
      {14, R"({"Value":0.2})", [](Worn& hero) { hero.kill(1); }, "", nothing, "", ""},
      {15, R"({"Duration":1,"Value":5})", [](Worn& hero) { hero.hit(50), hero.walk(1.1f); }, "health 55, ", seconds(2),
       "health 55, ", "health 55, "},
      {16,
       R"({"KillCount":2,"MaxLevel":-1,"Value":1,"MoveSpeedRate":0.2,
           "Upgrade":1,"ApReducePercentBullet":0.1,"ApReducePercentCollision":0.3})",
       [](Worn& hero) { hero.kill(2); },
       "ApReducePercentBullet 0.1, ApReducePercentCollision 0.3, EntityMoveSpeedRate 1.2, ", seconds(1), "", ""},
      {17, R"({"Upgrade":1,"BulletId":20111})", [](Worn& hero) { hero.hit(10, DamageSource::Collision), hero.hit(); },
       "ApReducePercentBullet 0.9, bursts 1, health 89, ",
       [](Worn& hero) {
         // With 0.9 taken off, the first of these hits costs 1 of 10, and each hit wears off
         // another 0.1: 1 + 2 + ... + 9 = 45. So 89 becomes 44 and nothing is left of the stat.
         for (int i = 0; i < 9; ++i) hero.hit();
         hero.play(0.5f);
       },
       "health 44, ", "ApReducePercentBullet 0.9, health 89, "},
      {18, R"({"MaxTimes":2,"RecoverMeat":0.1,"Upgrade":1,"MoveSpeedRate":0.1})", [](Worn& hero) { hero.eat(); },
       "HpRecoverPercent_Meat 0.1, EntityMoveSpeedRate 1.1, ", [](Worn& hero) { hero.eat(), hero.eat(); },
       "HpRecoverPercent_Meat 0.2, EntityMoveSpeedRate 1.2, ", ""},
      {19, R"({"MoveSpeedRate":0.2,"Upgrade":1,"ApReducePercentOutGame":0.3})", [](Worn& hero) { hero.hit(60); },
       "ApReducePercentOutGame 0.3, health 40, ", [](Worn& hero) { hero.eat(); },
       "EntityMoveSpeedRate 1.2, health 50, ", "ApReducePercentOutGame 0.3, health 40, "},
      {21, R"({"MoveSpeedRate":1.2,"Upgrade":1,"CdTimeRate":0.9})", [](Worn& hero) { hero.kill(1, Worn::Elite); },
       "EntityMoveSpeedRate 1.2, CdTimeRate 0.9, ", [](Worn& hero) { hero->player->AddShield(1), hero.hit(); }, "", ""},
      {22, R"({"ApReducePercent":0.2,"ApReducePercentDuration":1,"Upgrade":1,"ApRate":1.1,"ApRateDuration":0.5})",
       [](Worn& hero) { hero.hit(), hero.kill(1); }, "ApReducePercentOutGame 0.2, ApRate 1.1, health 90, ", seconds(1),
       "health 90, ", "health 90, "},
      {23, R"({"Distance":1,"BulletId":20111,"Upgrade":1,"MoveSpeed":0.6,"Duration":1})",
       [](Worn& hero) { hero.walk(0.2f); }, "EntityMoveSpeed 0.6, bursts 1, ", seconds(1), "", ""},
      {24, R"({"BulletId":20111,"CdTime":1})", [](Worn& hero) { hero.hit(), hero.hit(); }, "bursts 1, health 80, ",
       seconds(0.5f), "health 80, ", "health 80, "},
      {25, R"({"BulletId":20111})",
       [](Worn& hero) {
         // The onion must be there before the hero eats, since the burst that eating sets off is
         // to hit it. Health goes from 100 to 50 and back up to 60.
         hero.hit(50), hero.monster({0.5f, 0}), hero.eat(), hero.play(0.1f);
       },
       "bursts 1, health 60, onion 80, ", seconds(0.5f), "health 60, onion 80, ", "health 60, "},
      {26, R"({"KillCount":2,"MaxLevel":-1,"AddtionShieldCount":2,"Upgrade":1,"InvincibleTime":1})",
       [](Worn& hero) { hero.kill(4); }, "shields 2, ", [](Worn& hero) { hero.hit(); }, "shields 1, safe, ", ""},
      {27,
       R"({"MaxTriggerCount":2,"BulletId":20111,"Upgrade":1,"BuffDuration":1,"ApRate":1.2,"SpeedRate":1.1,"CdRate":0.9})",
       [](Worn& hero) { hero.kill(3, Worn::Elite); }, "shields 2, ", [](Worn& hero) { hero.hit(); },
       "EntityMoveSpeedRate 1.1, CdTimeRate 0.9, ApRate 1.2, bursts 1, shields 1, ", ""},
      {28, R"({"ReviveHpPercent":50,"Upgrade":1,"ReviveApRate":1.2,"ReviveMoveSpeedRate":1.1})",
       [](Worn& hero) { hero.fall(); }, "EntityMoveSpeedRate 1.1, ApRate 1.2, health 50, ",
       [](Worn& hero) { hero.fall(); }, "health 0, ", "EntityMoveSpeedRate 1.1, ApRate 1.2, health 50, "},
      {33, R"({"UpgradePurple":1,"UpgradePurple_ApRate":1.2,"UpgradePurple_MoveSpeedRate":1.1,"UpgradeRed":1})",
       [](Worn& hero) { hero.fall(); }, "EntityMoveSpeedRate 1.1, ApRate 1.2, ", [](Worn& hero) { hero.fall(); },
       "EntityMoveSpeedRate 1.21, ApRate 1.44, ", "EntityMoveSpeedRate 1.1, ApRate 1.2, "},
      {34, R"({"TrailId":3131,"FireDistance":0.5})", nothing, "bursts 1, ", [](Worn& hero) { hero.walk(0.5f); },
       "bursts 1, ", ""},
      {35, R"({"MoveSpeedRate":1.2,"ShadowInterval":3,"ShadowDuration":0.5,"UpgradeRed_ApRate":1.4})",
       [](Worn& hero) { hero.hit(); }, "EntityMoveSpeedRate 1.2, ApRate 1.4, safe, health 90, ",
       [](Worn& hero) { hero.play(0.5f), hero.hit(); }, "health 80, ", "health 90, "},
      {36, R"({"ApRate":1.5})", nothing, "ApRate 1.5, ", [](Worn& hero) { hero.hit(60); }, "health 40, ",
       "ApRate 1.5, "},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.classId);
    Worn field(c.classId, c.params);
    field.play(1);
    c.begins(field);
    EXPECT_EQ(field.now(), c.does);
    {
      // The state is saved between the two stages, while the effect is still on. The inner block
      // ends this second battle before the first goes on.
      Worn later(c.classId, c.params);
      later.goOnFrom(field);
      EXPECT_EQ(later.now(), c.kept);
    }
    c.ends(field);
    EXPECT_EQ(field.now(), c.leaves);
    // A hero that has died for good is no longer in the game, and then the gear isn't removed. The
    // stats must be back to where they began either way.
    if (field->isInGame()) field->weapons->RemoveWeapon(Worn::Gear);
    EXPECT_EQ(field.stats(), "") << "taken off";
  }
}

// What has been used up doesn't come back when a battle resumes.
TEST(Gear, RemembersWhatItHasDone) {
  // Each death happens in a battle resumed from the one before. Class 28 revives once with 50
  // health, class 33 twice with full health, which now() shows as an empty text; the death after
  // that is final.
  const struct {
    int classId;
    const char* params;
    std::vector<const char*> health;  // after each death or hit; the battle is interrupted in between
    void (Worn::*happens)();
  } cases[] = {
      {28, R"({"ReviveHpPercent":50})", {"health 50, ", "health 0, "}, &Worn::fall},
      {33, R"({"UpgradeRed":1})", {"", "", "health 0, "}, &Worn::fall},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.classId);
    auto before = std::make_unique<Worn>(c.classId, c.params);
    for (const char* health : c.health) {
      before->play(1);
      (*before.*c.happens)();
      EXPECT_EQ(before->now(), health);
      auto next = std::make_unique<Worn>(c.classId, c.params);
      next->goOnFrom(*before);
      // The old battle goes away here, so the new one must have taken over its state before this
      // line.
      before = std::move(next);
    }
  }
}
