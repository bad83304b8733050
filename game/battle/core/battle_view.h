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

enum class FloatingTextType {
  Shield,
  Healing,
  DamageNormal,
  DamageCrit,
  DamageSuperCrit,
  DamageSecKill,
  DamageCrowd  // DamageNormal of one among hundreds
};
enum class EShaderChangeType { Glow, Red, CurrentIndex, PlayerDead };  // flashes; the last two are ways to go
enum class VibrationType { Short, Warning, Long };
// How great a moment his fall is. A boss who leaves others behind falls like an elite; with the Last the mission is
// won.
enum class FallSize { Elite, Boss, Last };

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
  virtual void PlayAnimation(std::string_view name, bool loop) {}
  virtual void SetAnimationSpeed(float speed) {}
  virtual void SetColour(Colour colour) {}
  virtual void SetVisible(bool visible) {}
  virtual void Turn(float degrees) {}  // clockwise
};

class BattleView {
 public:
  virtual ~BattleView() = default;
  virtual void Enter(Battle& battle) {}  // before anything else; it is there as long as the battle
  virtual void Leave() {}                // before anything of the battle goes
  virtual void Step(float dt) {}         // the end of each of its frames

  virtual FxHandle ShowFx(const Fx& fx) { return 0; }
  virtual void MoveFx(FxHandle fx, vec2 at) {}
  virtual void TurnFx(FxHandle fx, float angle) {}
  virtual void ScaleFx(FxHandle fx, float scale) {}
  virtual void EndFx(FxHandle fx) {}

  // Warnings say what will hurt whoever stays there. What only arrives has a sign of its own.
  virtual FxHandle ShowArrival(vec2 at, float seconds) { return 0; }
  virtual FxHandle ShowWarningCircle(vec2 at, float radius, float seconds) { return 0; }
  virtual FxHandle ShowWarningBox(const WarningBox& box) { return 0; }
  virtual void TurnWarningBox(FxHandle fx, vec2 at, float angle) {}
  virtual FxHandle ShowWarningHollowCircle(vec2 at, float seconds, float radius, float width) { return 0; }
  virtual FxHandle ShowWarningSector(vec2 at, vec2 forward, float seconds, float scale) { return 0; }

  virtual void ShowFloatingText(vec2 at, int value, FloatingTextType type) {}
  virtual void PlaySound(int id) {}
  virtual void PlaySoundAt(int id, vec2 at) {}
  virtual void PlayBossMusic(bool on) {}  // over that of the mission
  virtual void Vibrate(VibrationType type) {}

  // The hero has something to choose, or a present to open. The battle is to be paused meanwhile; what he gets out of
  // it goes to BattleSkillManager.
  virtual void OpenSkillChoice() {}
  virtual void OpenLottery(const LotteryPanelData& present) {}
  virtual void OpenGameOver(const GameOverData& result) {}  // not when he has left

  // Characters, by slot.
  virtual void Flash(int slot, EShaderChangeType type) {}
  virtual void Squash(int slot) {}
  virtual void Dissolve(int slot) {}
  virtual void ShowFall(int slot, FallSize size) {}  // of an elite or boss, beside how he ends anyway
  virtual std::unique_ptr<ActorModel> CreateModel(int slot, const EntityRow& row) {
    return std::make_unique<ActorModel>();
  }
};

}  // namespace game
