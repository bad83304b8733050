// What there is to see and hear of a battle.
//
// The battle calls it and never asks it anything that would change how the battle goes. This class shows nothing, so a
// battle runs without any picture; a view that does overrides what it shows. Crowds, bullets and pickups are not
// announced one by one: a view draws them from the arrays of the battle's worlds after each frame.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/delegate.h"
#include "engine/base/maths.h"
#include "game/engine.h"

namespace game {

class Battle;
struct EntityRow;
struct GameOverData;

enum class FloatingTextType { Shield, Healing, DamageNormal, DamageCrit, DamageSuperCrit, DamageSecKill };
enum class EShaderChangeType { Glow, Red, CurrentIndex, PlayerDead };  // flashes; the last two are ways to go
enum class VibrationType { Short, Warning };

// The name of something shown that its owner may move, change or end early. 0 is nothing, and ending it does nothing.
using FxHandle = uint64_t;

struct Fx {
  int id;
  vec2 at{0};
  float scale = 1;
  float seconds = 0;  // 0: as long as its row says, which may be until it is ended
  int on = -1;        // the character that it sits on and moves with; at is then how far beside him
  float angle = 0;
  float turn = 0;    // so far a sweep goes from there; below 0 anticlockwise
  float length = 1;  // along its own way, times what it usually is
};

struct WarningBox {  // grows from start to finish
  vec2 at{0}, start{0}, finish{0};
  float angle = 0, seconds = 0;
  bool fades = false;
};

struct LotteryPanelData {  // what is in a present
  std::vector<int> skills;
  int gold = 0;
};

// A monster with a figure of its own; what it does, and how long, the battle knows (actors/motion.h).
class ActorModel {
 public:
  virtual ~ActorModel() = default;
  virtual void PlayAnimation(std::string_view, [[maybe_unused]] bool loop) {}
  virtual void SetAnimationSpeed(float) {}
  virtual void SetColour(Colour) {}
  virtual void SetVisible(bool) {}
  virtual void Turn([[maybe_unused]] float degrees) {}  // clockwise
};

class BattleView {
 public:
  virtual ~BattleView() = default;
  virtual void Enter(Battle&) {}  // before anything else; it is there as long as the battle
  virtual void Leave() {}         // before anything of the battle goes
  virtual void Step(float) {}     // the end of each of its frames

  virtual FxHandle ShowFx(const Fx&) { return 0; }
  virtual void MoveFx(FxHandle, [[maybe_unused]] vec2 at) {}
  virtual void TurnFx(FxHandle, [[maybe_unused]] float angle) {}
  virtual void ScaleFx(FxHandle, [[maybe_unused]] float scale) {}
  virtual void EndFx(FxHandle) {}

  // Warnings say what will hurt whoever stays there. What only arrives has a sign of its own.
  virtual FxHandle ShowArrival([[maybe_unused]] vec2 at, [[maybe_unused]] float seconds) { return 0; }
  virtual FxHandle ShowWarningCircle([[maybe_unused]] vec2 at, [[maybe_unused]] float size, float) { return 0; }
  virtual FxHandle ShowWarningBox(const WarningBox&) { return 0; }
  virtual void TurnWarningBox(FxHandle, [[maybe_unused]] vec2 at, [[maybe_unused]] float angle) {}
  virtual FxHandle ShowWarningHollowCircle([[maybe_unused]] vec2 at, float, [[maybe_unused]] float radius,
                                           [[maybe_unused]] float size) {
    return 0;
  }
  virtual FxHandle ShowWarningSector([[maybe_unused]] vec2 at, [[maybe_unused]] vec2 forward, float,
                                     [[maybe_unused]] float scale) {
    return 0;
  }

  virtual void ShowFloatingText([[maybe_unused]] vec2 at, [[maybe_unused]] int value, FloatingTextType) {}
  virtual void PlaySound([[maybe_unused]] int id) {}
  virtual void PlaySoundAt([[maybe_unused]] int id, [[maybe_unused]] vec2 at) {}
  virtual void PlayBossMusic([[maybe_unused]] bool on) {}  // over that of the mission
  virtual void Vibrate(VibrationType) {}

  // The hero has something to choose, or a present to open. The battle is to be paused meanwhile; what he gets out of
  // it goes to BattleSkillManager.
  virtual void OpenSkillChoice() {}
  virtual void OpenLottery(const LotteryPanelData&) {}
  virtual void OpenGameOver(const GameOverData&) {}  // not when he has left

  // Characters, by slot.
  virtual void Flash([[maybe_unused]] int slot, EShaderChangeType) {}
  virtual void Squash([[maybe_unused]] int slot) {}
  virtual void Dissolve([[maybe_unused]] int slot) {}
  virtual std::unique_ptr<ActorModel> CreateModel([[maybe_unused]] int slot, const EntityRow&) {
    return std::make_unique<ActorModel>();
  }
};

}  // namespace game
