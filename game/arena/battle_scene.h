// The battle that players see and hear.
//
// Crowds are drawn from the battle's arrays (crowd.h, shots.h). Only the hero, bosses, effects and the ground have
// objects in the scene. Everything moves with the battle's frames, and stands still while the battle is paused.
#pragma once

#include "game/battle/core/battle_view.h"

namespace game {

class BattleScene : public BattleView {
 public:
  BattleScene();
  ~BattleScene() override;

  void Enter(Battle& battle) override;
  void Step(float dt) override;

  FxHandle ShowFx(const Fx& fx) override;
  void MoveFx(FxHandle fx, vec2 at) override;
  void TurnFx(FxHandle fx, float angle) override;
  void ScaleFx(FxHandle fx, float scale) override;
  void EndFx(FxHandle fx) override;

  FxHandle ShowWarningCircle(vec2 at, float size, float seconds) override;
  FxHandle ShowWarningBox(const WarningBox& box) override;
  void TurnWarningBox(FxHandle box, vec2 at, float angle) override;
  FxHandle ShowWarningHollowCircle(vec2 at, float seconds, float radius, float size) override;
  FxHandle ShowWarningSector(vec2 at, vec2 forward, float seconds, float scale) override;

  void ShowFloatingText(vec2 at, int value, FloatingTextType type) override;

  void PlaySound(int id) override;
  void PlaySoundAt(int id, vec2 at) override;
  void PlayBossMusic(bool on) override;
  void Vibrate(VibrationType type) override;

  void Flash(int slot, EShaderChangeType type) override;
  void Squash(int slot) override;
  void Dissolve(int slot) override;
  std::unique_ptr<ActorModel> CreateModel(int slot, const EntityRow& row) override;

 private:
  struct Shown;
  void draw();

  std::unique_ptr<Shown> shown_;
};

}  // namespace game
