// The battle that players see and hear.
//
// Crowds are drawn from the battle's arrays (crowd.h, shots.h); only what needs one has an object in the scene: the
// hero, bosses, effects, the ground. Everything moves with the battle's frames and stands while it is paused.
#pragma once

#include <memory>

#include "engine/render/camera.h"
#include "game/battle/core/battle_view.h"

namespace game {

class BattleScene final : public BattleView {
 public:
  BattleScene();
  ~BattleScene() override;

  void Enter(Battle& battle) override;
  void Step(float dt) override;

  void ShowFloatingText(vec2 at, int value, FloatingTextType type) override;
  void Flash(int slot, EShaderChangeType type) override;
  void Squash(int slot) override;
  void Dissolve(int slot) override;

 private:
  struct Shown;
  void draw();

  std::unique_ptr<Shown> shown_;
};

}  // namespace game
