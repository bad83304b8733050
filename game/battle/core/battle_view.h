// Everything that players see and hear of a battle.
//
// The battle only reports to its view: no answer changes how the battle goes. This class does nothing, so a battle can
// run without a picture; a real view overrides what it shows. Crowds, bullets and pickups are not announced one by one:
// a view draws them from the arrays of the battle's worlds after each frame.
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
enum class EShaderChangeType { Glow, Red, CurrentIndex, PlayerDead };  // flashes; the last two are unused
enum class VibrationType { Short, Warning };

// Identifies an effect, so that its owner can move, change or end it early. 0 is none; ending it does nothing.
using FxHandle = uint64_t;

struct Fx {
  int id;
  vec2 at{0};
  float scale = 1;
  float seconds = 0;  // 0: as long as its row says, which may be until EndFx
  int on = -1;        // slot of a character to move with; `at` is then the offset from it
  float angle = 0;
  float turn = 0;    // how far a sweep goes from that angle; negative: anticlockwise
  float length = 1;  // factor on its usual length, in its own direction
};

struct WarningBox {  // grows from start to finish, then flashes and fades, all within `seconds`
  vec2 at{0}, start{0}, finish{0};
  float angle = 0, seconds = 0;
};

struct LotteryPanelData {  // what is in a present
  std::vector<int> skills;
  int gold = 0;
};

// A monster's own figure. The battle decides what the figure plays, and for how long (actors/motion.h).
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
  virtual void Enter(Battle& battle) {}  // called first; the battle stays valid until Leave
  virtual void Leave() {}                // called before anything of the battle is destroyed
  virtual void Step(float dt) {}         // called at the end of each battle frame

  virtual FxHandle ShowFx(const Fx& fx) { return 0; }
  virtual void MoveFx(FxHandle fx, vec2 at) {}
  virtual void TurnFx(FxHandle fx, float angle) {}
  virtual void ScaleFx(FxHandle fx, float scale) {}
  virtual void EndFx(FxHandle fx) {}

  // Warnings mark places where a blow is about to land or a monster to appear.
  virtual FxHandle ShowWarningCircle(vec2 at, float radius, float seconds) { return 0; }
  virtual FxHandle ShowWarningBox(const WarningBox& box) { return 0; }
  virtual void TurnWarningBox(FxHandle fx, vec2 at, float angle) {}
  virtual FxHandle ShowWarningHollowCircle(vec2 at, float seconds, float radius, float width) { return 0; }
  virtual FxHandle ShowWarningSector(vec2 at, vec2 forward, float seconds, float scale) { return 0; }

  virtual void ShowFloatingText(vec2 at, int value, FloatingTextType type) {}
  virtual void PlaySound(int id) {}
  virtual void PlaySoundAt(int id, vec2 at) {}
  virtual void PlayBossMusic(bool on) {}  // instead of the mission's music
  virtual void Vibrate(VibrationType type) {}

  // The player has skills to choose from, or a present to open. Pause the battle meanwhile and pass the outcome to
  // BattleSkillManager.
  virtual void OpenSkillChoice() {}
  virtual void OpenLottery(const LotteryPanelData& present) {}
  virtual void OpenGameOver(const GameOverData& result) {}  // not called if the player has left

  // Characters, by slot.
  virtual void Flash(int slot, EShaderChangeType type) {}
  virtual void Squash(int slot) {}
  virtual void Dissolve(int slot) {}
  virtual std::unique_ptr<ActorModel> CreateModel(int slot, const EntityRow& row) {
    return std::make_unique<ActorModel>();
  }
};

}  // namespace game
