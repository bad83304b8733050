// Controllers: the hero's, and what all of them can do.
#include <gtest/gtest.h>

#include "game/battle/actors/mono_entity_controller.h"
#include "game/battle/spawning/flush_barrier.h"
#include "game/battle/util/math_vek.h"
#include "tests/game/battle/field.h"

using namespace game;

namespace {

constexpr int Probe = 987;

// Walks up the picture, in the arena if it keeps a margin there. Hides when it is told to.
class ProbeController : public MonoEntityController {
 public:
  void hide(bool hidden) { hidden ? SetEcsStateDisable(CommonState) : SetEcsStateEnable(CommonState); }
  std::string heard;
  std::optional<float> margin;

 protected:
  void OnInit() override { heard += "init "; }
  void OnUpdate(float dt) override {
    // Asks whether a margin is set, not how large it is: 0 would still keep the monster in the
    // arena.
    margin ? DOMoveDirectionInBlock({0, 1}, dt, 1, *margin) : DOMoveDirection({0, 1}, dt, 1);
  }
  void OnTakeDamage(EShaderChangeType) override { heard += "hurt "; }
  void OnEntityDead() override { heard += "dead "; }
};
// Entity rows choose their controller by number, so a row whose ControllerId is Probe gets this
// class.
AT_START(ClassHelper::registerClass<MonoEntityController, ProbeController>(Probe));

}  // namespace

TEST(Hero, WalksWhereTheJoystickPoints) {
  Field field;
  field->player->MoveInput = {1, 0};
  // Ten frames are a sixth of a second, so one unit means a speed of 6.
  field.frames(10);
  EXPECT_NEAR(field->player->Position.x, 1, 1e-4);
  field->player->MoveInput = {0, 1};
  field.frames(10);
  EXPECT_NEAR(field->player->Position.y, 1.23f, 1e-4);
  field->player->MoveInput = {-0.5f, 0};
  field.frames(1);
  EXPECT_FALSE(field->player->FaceRight);
  field->player->MoveInput = {0, 0};
  field.frames(1);
  // The aim keeps the length of the joystick's last push and isn't stretched to 1. Letting go
  // doesn't clear it.
  EXPECT_EQ(field->player->AimDirection, vec2(-0.5f, 0)) << "the hero's last direction";
}

TEST(Hero, GlidesAlongEveryFenceAndNeverGetsThrough) {
  constexpr int Boss = 20103, Post = 40001;
  const struct {
    const char* what;
    float sides, ends;  // how far the edges reach; 0: open
    // One number makes a circle, two make a box. Without any, only the edges of the map hold the
    // hero.
    std::vector<float> range;
  } cases[] = {{"circle", 0, 0, {14}}, {"box", 0, 0, {12, 13}}, {"corridor", 5, 0, {}}, {"closed", 5, 5, {}}};
  for (const auto& [what, sides, ends, range] : cases) {
    for (int angle = 0; angle < 360; angle += 45) {
      SCOPED_TRACE(testing::Message() << what << ", pushed towards " << angle);
      Field field;
      field.mission().MapSize = {24, 40}, field.mission().LREdgeSize = sides, field.mission().UDEdgeSize = ends;
      EntityRow& boss = field.entity(Boss);
      boss.BlockRange1 = range, boss.BlockRange2 = 13, boss.UnlockZBetweenBossAndPlayer = 7, boss.BlockID = Post;
      BattlePlayerState& hero = *field->player;
      FlushBarrier fence(field.battle(), {&boss});
      const auto walk = [&](vec2 way, float seconds) {
        const vec2 from = hero.Position;
        hero.MoveInput = way;
        for (int frame = 0; frame < seconds * 60; ++frame) {
          fence.Update(1 / 60.f);
          field.frames(1);
          // Checked in every frame, since a hero who slips out and is pushed back would look fine
          // at the end.
          EXPECT_TRUE(hero.IsInBarrier(hero.Position, -0.1f));
        }
        return glm::distance(hero.Position, from);
      };
      // The posts come up around the hero, who keeps pushing.
      const vec2 out = MathVek::GetDirection(float(angle)), beside(-out.y, out.x);
      walk(out, 4);
      const float left = walk(beside, 0.5f);
      // Presses against the fence again before trying the opposite way.
      walk(out, 2);
      const float right = walk(-beside, 0.5f);
      // In a corner one of the two ways may be blocked, so the longer walk has to pass 1.5. A
      // circle has no corners, and there even the shorter one must.
      const bool hasCorners = range.size() != 1;
      EXPECT_GT(hasCorners ? std::max(left, right) : std::min(left, right), 1.5f);
    }
  }
}

TEST(Hero, SlipsRoundARockThatHeRunsInto) {
  Field field;
  field->map->blocks = {{CsvAssistant::GetBlockCsv().GetRowByKey(2), {4, 0}}};
  for (const float aside : {0.f, 0.02f, -0.3f, 1.f}) {
    SCOPED_TRACE(aside);
    field->go->bodies.at[0] = {0, aside};
    field->player->MoveInput = {1, 0};
    // On open ground 1.6 s at speed 6 would bring the hero 9.6 units on. Getting beyond 6 leaves
    // time for the detour round the rock at 4, even when it is hit dead centre.
    field.play(1.6f);
    EXPECT_GT(field->player->Position.x, 6);
  }
}

TEST(Hero, GetsAwayFromABossThatPressesHimIntoAFence) {
  constexpr int SirPip = 20301, Post = 40003;
  constexpr float Between = 1.4f, Edge = -13;
  for (const vec2 way : {vec2(1, 0), vec2(-1, 0), vec2(-0.7f, 0.7f)}) {
    Field field;
    BattlePlayerState& hero = *field->player;
    hero.BarrierActive = true, hero.BarrierSize = {12, 13};
    hero.SetInvincible(1e6f);
    // A row of 17 posts along the lower edge, from x = -11.2 to 11.2. The hero is caught at 0.7,
    // between the posts at 0 and 1.4, with the boss right above.
    for (int i = -8; i <= 8; ++i) field.monster({Between * float(i), Edge}, Post);
    field.monster({Between / 2, Edge + 2}, SirPip);
    const vec2 caught(Between / 2, Edge + 0.4f);  // between two posts
    // The state and the physical body each hold a place, and both have to start from the same one.
    hero.Position = field->go->bodies.at[size_t(hero.PlayerGoIndex)] = caught;
    // The boss gets 3 s to press before the hero tries to leave.
    field.play(3);
    hero.MoveInput = way;
    field.play(2);
    EXPECT_GT(glm::distance(hero.Position, caught), 5) << way.x << " " << way.y;
  }
}

TEST(Controllers, MoveTheirMonsterAndHearOfIt) {
  Field field;
  field.entity(Field::Onion).ControllerId = Probe;
  field.entity(Field::Onion).MoveSpeed = 6;
  const int slot = field.monster({5, 0});
  // The cast to a reference throws if the monster was given another controller, so the test can't
  // go on with a wrong one.
  auto& controller = dynamic_cast<ProbeController&>(*field->go->GetData(slot)->Controller);
  field.frames(10);
  EXPECT_NEAR(field.at(slot).y, 1, 1e-4);
  EXPECT_EQ(field.of<Translation>(slot)->Value, field.at(slot));
  field.of<CHp>(slot)->Value = 10;

  // Hiding isn't counted: after two calls a single hide(false) makes the monster selectable again.
  controller.hide(true), controller.hide(true);
  field.shot(field.at(slot), {0, 1});
  field.play(1.1f);
  EXPECT_EQ(controller.heard, "init ");
  EXPECT_NE(field.of<CUnselectable>(slot), nullptr);
  controller.hide(false);
  EXPECT_EQ(field.of<CUnselectable>(slot), nullptr);
  field.shot(field.at(slot), {0, 1});
  field.frames(2);
  EXPECT_EQ(controller.heard, "init hurt dead ");
}

TEST(Controllers, KeepTheirMonsterInTheArenaButLetItComeBackIn) {
  // The arena reaches to 14, so with a margin of 2 the limit is 12. From -13 the monster walks its
  // full 6 units back in, from 9 it is stopped at 12, and at 13 it is already too far out: it gets
  // no further, but isn't pulled back either.
  const struct { float from, to; } cases[] = {{-13, -7}, {9, 12}, {13, 13}};
  for (const auto& [from, to] : cases) {
    Field field;
    field->player->BarrierActive = true, field->player->BarrierSize = {14, 14};
    field.entity(Field::Onion).ControllerId = Probe;
    field.entity(Field::Onion).MoveSpeed = 6;
    const int slot = field.monster({5, from});
    dynamic_cast<ProbeController&>(*field->go->GetData(slot)->Controller).margin = 2;
    field.play(1);
    EXPECT_NEAR(field.at(slot).y, to, 0.2f) << from;
  }
}
