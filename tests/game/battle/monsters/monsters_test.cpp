// Monsters with a controller, each set up by its row.
#include <gtest/gtest.h>

#include <set>

#include "engine/anim/figure.h"
#include "game/battle/monsters/acting_monster.h"
#include "game/tables/csv_assistant.h"
#include "game/tables/resources.h"
#include "tests/game/battle/field.h"

using namespace game;

namespace {

constexpr int Faulty = 986;
class FaultyMonster : public ActingMonster {  // breaks off while it hides
  // Each co_await gives control back until the next step. Hiding and throwing thus fall into
  // different frames, and a test can look at the hidden monster in between.
  Act Fight() override {
    co_await NextStep();
    Hide(true);
    co_await NextStep();
    throw std::runtime_error("a fault");
  }
};
// Ties the class to its number before the tests run, so a row with this ControllerId gets it.
AT_START(ClassHelper::registerClass<MonoEntityController, FaultyMonster>(Faulty));

// One of them, 20 units away from the hero. It walks 0.1 a frame.
struct Mind : Field {
  // Rewrites the Onion row and then sets up the monster from it, so the row has to be complete
  // before the call of monster. Those that it calls, 10102, stand still and don't disturb what is
  // measured.
  explicit Mind(int controller, const std::string& params = "{}", int type = 2) {
    EntityRow& row = entity(Onion);
    std::string reason;
    row.ControllerParam.parse(params, reason);
    row.ControllerId = controller, row.Type = type, row.SpinId = Broccoli, row.MoveSpeed = 6, row.MaxHp = 1000;
    entity(10102).MoveSpeed = 0;
    slot = monster({20, 0});
  }
  static constexpr int Broccoli = 2020103;  // a figure
  int slot = -1;

  // Calls `each` with how far it went in the frame.
  template <class Each>
  void walk(float seconds, Each each) {
    for (int left = int(seconds * 60); left > 0; --left) {
      const vec2 before = at(slot);
      frames(1);
      each(glm::distance(before, at(slot)));
    }
  }
};

}  // namespace

TEST(Chargers, BreakIntoARunNowAndThen) {
  // Walking is 6 / 60 = 0.1 a frame. Twice that is 0.2; four times would be 24 a second, but
  // SpeedMax holds it at 9, which is 0.15. The pause comes first: with an interval of 1 and a run
  // of 0.5, two seconds hold one run, 30 frames.
  const struct {
    const char *what, *params;
    float fastest;
    int running;  // frames of the first two seconds
  } cases[] = {
      {"never", "{}", 0.1f, 0},
      {"half the time", R"({"Duration":0.5,"Interval":0.5,"SpeedRatio":2,"SpeedMax":20})", 0.2f, 60},
      {"no faster than it may", R"({"Duration":0.5,"Interval":1,"SpeedRatio":4,"SpeedMax":9,"ShowFx":1})", 0.15f, 30},
  };
  for (const auto& [what, params, fastest, running] : cases) {
    SCOPED_TRACE(what);
    Mind field(10001, params);
    float most = 0;
    int ran = 0;
    field.walk(2, [&](float step) {
      most = std::max(most, step);
      // 0.11 lies just above the walking step, so rounding doesn't count as running.
      ran += step > 0.11f ? 1 : 0;
    });
    EXPECT_NEAR(most, fastest, 1e-3);
    EXPECT_NEAR(ran, running, 3);
    // The effect must be there exactly when the parameters name ShowFx.
    EXPECT_EQ(field.seen("fx 1064") != "", std::string(params).find("ShowFx") != std::string::npos);
  }
}

TEST(Chargers, KeepTheirWayInAMarchingCrowd) {
  Mind field(10001);
  // The behaviour given here has to win over the controller of the row: ten frames at 0.1 lead to
  // -1, straight left and not towards the hero.
  const int slot = field.monster({0, 20}, Field::Onion, EntityBehaviourType::EnemyStraightMoveLeft);
  field.frames(10);
  EXPECT_NEAR(field.at(slot).x, -1, 1e-3);
  EXPECT_NEAR(field.at(slot).y, 20, 1e-3);
}

TEST(Summoners, CallOthersAroundThemselves) {
  for (const int controller : {10002, 20022}) {
    SCOPED_TRACE(controller);
    Mind field(controller, R"({"CallId":10102,"CallCount":4,"CallTimes":1,"MoveTime":1,"CallRange":3})");
    field.play(1.1f);
    // The search starts behind the first "warning ", so at least two warnings are needed.
    EXPECT_NE(field.seen("warning").find("warning", 8), std::string::npos);
    EXPECT_EQ(field->go->EnemyCount, 1);
    field.play(1);
    // The summoner and four others; a second call makes nine.
    EXPECT_EQ(field->go->EnemyCount, 5);
    field.play(8);
    EXPECT_EQ(field->go->EnemyCount, 9) << "once more than CallTimes, then never again";
  }
}

TEST(Monsters, GoAgainWhenTheirRowLacksWhatTheyNeed) {
  // The row names whom to call but not how many or how often. The monster has to leave within two
  // frames instead of staying without a mind.
  Mind field(10002, R"({"CallId":10102})");
  EXPECT_EQ(field->go->EnemyCount, 1);
  field.frames(2);
  EXPECT_EQ(field->go->EnemyCount, 0);
  EXPECT_FALSE(field.alive(field.slot));
}

TEST(Monsters, OfAllWavesAreSeenAndMove) {
  Field field;
  std::set<int> monsters;
  for (const WaveRow& wave : CsvAssistant::GetWaveCsv().GetTable()) {
    const auto add = [&](const std::vector<int>& pool) { monsters.insert(pool.begin(), pool.end()); };
    add(wave.CircleMonsterPool), add(wave.CircleMonsterPool2), add(wave.ElitePoll), add({wave.DotMonsterPool});
  }
  // 0 is no monster, so it must not be set up.
  monsters.erase(0);
  ASSERT_FALSE(monsters.empty());

  for (BasicCsv* table : CsvAssistant::all()) {
    // Undoes what Field has changed in the rows, so it has to come after the Field is made and
    // before the first monster is.
    if (table->name() == "Entity") table->InitCsv();  // as the game has them
  }
  for (const int id : monsters) {
    const EntityRow& row = field.entity(id);
    constexpr vec2 far(0, 30);
    const int slot = field.monster(far, id);
    field.seen();
    bool acts = false;  // some bosses fight without walking
    for (int seconds = 0; seconds < 6 && !acts; ++seconds) {
      field.play(1);
      // Either a step of more than half a unit or any animation is enough. The log was emptied
      // after the set-up, so what was played on arrival doesn't count.
      acts = glm::distance(field.at(slot), far) > 0.5f || field.seen(std::to_string(slot) + " plays") != "";
    }
    EXPECT_TRUE(acts) << row.Desc << " stands still";
    field->go2ecs->DestroyEntityByGoIndex(slot);
    field.play(3);
    const bool hasFigure = field.seen(std::to_string(slot) + " plays Death") != "";
    // A row without a SpinId has no figure to show; any other must be seen to die.
    EXPECT_TRUE(row.SpinId == 0 || hasFigure) << "nobody sees " << row.Desc;
  }
}

TEST(Bosses, WithASharedMindNeverVanishWhileTheyAttack) {
  int seen = 0;
  for (const EntityRow& row : CsvAssistant::GetEntityCsv().GetTable()) {
    if (row.ControllerId != 30001 && row.ControllerId != 30006 && row.ControllerId != 30055) continue;
    const auto figure = engine::findFigure(CsvAssistant::GetResourcesCsv().GetRowByKey(row.SpinId)->Path);
    ASSERT_TRUE(figure) << row.Desc;
    for (const char* skill : {"Skill01", "Skill01_2", "Skill02_1", "Skill02_2"}) {
      const engine::Animation& attack = figure->animations.at(skill);
      for (const auto& slot : attack.moves->slots) {
        // Looks at the colour of each slot at the very end of the attack, where a figure faded to
        // nothing would stay unseen.
        EXPECT_GT(slot.colour.at(attack.length * attack.pace, vec4(1)).a, 0) << row.Desc << " in " << skill;
      }
    }
    ++seen;
  }
  // Without this the test would pass if no row had one of the three controllers.
  EXPECT_GT(seen, 0);
}

TEST(Monsters, FallTurnGreyAndGiveTheirPlaceBack) {
  Mind field(30006);
  field.seen();
  field->go2ecs->DestroyEntityByGoIndex(field.slot);
  field.frames(2);
  EXPECT_EQ(field.seen(std::to_string(field.slot)), std::to_string(field.slot) + " plays Death\n");
  // The fall is as long as the animation, so the time is read from the figure. The record is still
  // taken 0.9 seconds after the fall and given back by 1.1, which leaves about a second for
  // fading.
  const float falling = engine::findFigure("Game/Skeleton/S20103")->animations.at("Death").length;
  field.play(falling + 0.9f);
  EXPECT_TRUE(field->go->GetData(field.slot)->IsAlive) << "it fades";
  field.play(0.2f);
  EXPECT_FALSE(field->go->GetData(field.slot)->IsAlive);
}

TEST(Bosses, AreAnnouncedBeforeTheyBegin) {
  // Type 3 brings the announcement. Until it is over, the boss neither moves nor can be hit; 0.2
  // seconds later it does both.
  Mind field(30006, "{}", 3);
  field.shot(field.at(field.slot), {0, 1});
  field.play(1.75f);
  EXPECT_EQ(field.seen("fx 1073"), "fx 1073 at 20 0\n");
  EXPECT_EQ(field.at(field.slot), vec2(20, 0));
  EXPECT_EQ(field.hp(field.slot), 1000) << "nobody hits what isn't there yet";
  field.play(0.2f);
  field.shot(field.at(field.slot), {0, 1});
  field.frames(2);
  EXPECT_LT(field.hp(field.slot), 1000);
  EXPECT_LT(field.at(field.slot).x, 20);
}

TEST(Bosses, RushThreeTimesWhereABoxHasShown) {
  Mind field(30006);
  // Set after the constructor, which puts 6 there. A rush is three times as fast as the walk, so
  // it makes 0.05 a frame and the walk 0.017; the limit of 0.049 tells them apart.
  field.entity(Field::Onion).MoveSpeed = 1;
  field.play(2.9f);
  EXPECT_EQ(field.seen("warning"), "");
  int rushing = 0;
  field.walk(9, [&](float step) { rushing += step > 0.049f ? 1 : 0; });
  EXPECT_NEAR(rushing, 3 * 1.3f * 60, 6);
  const std::string boxes = field.seen("warning box");
  // Skips the twelve characters of "warning box " to read the length: 3 a second for 1.3 seconds
  // is 3.9.
  EXPECT_NEAR(std::stof(boxes.substr(12)), 3.9f, 1e-3) << "the way that it rushes";
  EXPECT_EQ(std::ranges::count(boxes, '\n'), 3);
}

TEST(Bosses, FireFansAndCallOthersIntoTheArena) {
  Mind field(30001, R"({"WeaponId":53001,"CallId":10102,"CallCount":3,"CallMaxCount":5})");
  field->player->BarrierActive = true, field->player->BarrierSize = {14}, field->player->BarrierCenter = {20, 0};
  field->player->SetInvincible(99);
  int fired = 0, most = 0;
  for (int second = 0; second < 30; ++second) {
    field.play(1);
    const std::string shots = field.seen("sound 44");
    fired += int(std::ranges::count(shots, '\n'));
    most = std::max(most, field->go->EnemyCount);
  }
  EXPECT_GE(fired, 4);
  // The boss and three others. Three more would make six called ones, above the five of
  // CallMaxCount, so none come.
  EXPECT_EQ(most, 4) << "there is no room for three more until somebody falls";
  field->go->EachAlive([&](const EntityGoData& record) {
    // Looks at where each was set up, not at where it is now, since they may have moved. The boss
    // itself is let through by its ID.
    EXPECT_TRUE(record.Config->ID != 10102 || field->player->IsInBarrierInner(record.SpawnPosition));
  });
}

TEST(Bosses, ScatterStonesAtTheEdgeOfTheArena) {
  Mind field(30055,
             R"({"WeaponId1":53023,"WeaponId2":53021,"CallId":10102,"CallCount":3,"CallMaxCount":5,"ChargeTime":2})");
  field->player->BarrierActive = true, field->player->BarrierSize = {25}, field->player->BarrierCenter = {0, 0};
  field->player->SetInvincible(199);
  std::map<int, int> shots;  // the most bullets of each kind at the same time
  for (int frame = 0; frame < 60 * 60; ++frame) {
    field.frames(1);
    std::map<int, int> now;
    field->world.each<CBulletEnemy, CId>([&](CBulletEnemy&, CId& id) { ++now[id.EntityId]; });
    // Keeps the highest count of any single frame, so 1 for the rock means that there were never
    // two at once.
    for (const auto& [id, count] : now) shots[id] = std::max(shots[id], count);
    EXPECT_TRUE(field->player->IsInBarrier(field.at(field.slot), 0));
  }
  EXPECT_EQ(shots[field.weapon(53021).BulletID], 1) << "a rock";
  EXPECT_GE(shots[field.weapon(53023).BulletID], field.weapon(53023).Trajectory) << "stones";
  EXPECT_EQ(field->go->EnemyCount, 4) << "three came, and no more in its whole life";
}

TEST(Monsters, CanBeHitAfterAFaultInTheirAct) {
  Mind field(Faulty);
  field.frames(1);
  EXPECT_TRUE(field.of<CUnHittable>(field.slot));
  // The fault goes through to whoever runs the frame, but the monster must not be left hidden.
  EXPECT_THROW(field.frames(1), std::runtime_error);
  EXPECT_FALSE(field.of<CUnHittable>(field.slot));
  // One more frame must pass quietly: an act that has broken off isn't taken up again.
  field.frames(1);
}
