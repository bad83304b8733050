// Controllers: the hero's, and what all of them can do.
#include <gtest/gtest.h>

#include "game/battle/actors/mono_entity_controller.h"
#include "tests/game/battle/field.h"

using namespace game;

namespace {

constexpr int Probe = 987;

// Walks up, and hides when it is told to.
class ProbeController : public MonoEntityController {
 public:
  void hide(bool hidden) { hidden ? SetEcsStateDisable(CommonState) : SetEcsStateEnable(CommonState); }
  std::string heard;

 protected:
  void OnInit() override { heard += "init "; }
  void OnUpdate(float dt) override { DOMoveDirection({0, 1}, dt, 1); }
  void OnTakeDamage(EShaderChangeType) override { heard += "hurt "; }
  void OnEntityDead() override { heard += "dead "; }
};
AT_START(ClassHelper::registerClass<MonoEntityController, ProbeController>(Probe));

}  // namespace

TEST(Hero, WalksWhereTheJoystickPoints) {
  Field field;
  field->player->MoveInput = {1, 0};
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
  EXPECT_EQ(field->player->AimDirection, vec2(-0.5f, 0)) << "the last way he went";
}

TEST(Controllers, MoveTheirMonsterAndHearOfIt) {
  Field field;
  field.entity(Field::Onion).ControllerId = Probe;
  field.entity(Field::Onion).MoveSpeed = 6;
  const int slot = field.monster({5, 0});
  auto& controller = dynamic_cast<ProbeController&>(*field->go->GetData(slot)->Controller);
  field.frames(10);
  EXPECT_NEAR(field.at(slot).y, 1, 1e-4);
  EXPECT_EQ(field.of<Translation>(slot)->Value, field.at(slot));
  field.of<CHp>(slot)->Value = 10;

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
